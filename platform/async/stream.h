#pragma once

#include "platform/async/task.h"

#include <deque>

/// Results that come one by one: search hits of many sources, the pieces of a long reply.
///
///     while (auto hit = co_await hits.next())
///         show(*hit);
///
/// A stream has one reader. Its source keeps what is not yet read; when the reader is gone, isWanted()
/// turns false and the source can stop.
template <class T> class Stream {
public:
    /// The next result, none at the end; throws when the source failed, after all that came before.
    Task<std::optional<T>> next() {
        Completer<std::optional<T>> reader;
        if (!line_->waiting.empty()) {
            reader.complete(std::move(line_->waiting.front()));
            line_->waiting.pop_front();
        } else if (line_->error) {
            reader.fail(line_->error);
        } else if (line_->ended) {
            reader.complete(std::nullopt);
        } else {
            line_->reader = reader;
        }
        return reader.task();
    }

private:
    struct Line {
        std::deque<T> waiting;
        std::optional<Completer<std::optional<T>>> reader;
        std::exception_ptr error;
        bool ended = false;
    };
    explicit Stream(std::shared_ptr<Line> line)
        : line_(std::move(line)) {}

    std::shared_ptr<Line> line_;

    template <class> friend class StreamSource;
};

/// The writing end of a Stream. One that goes without finish() ends its stream.
template <class T> class StreamSource {
public:
    StreamSource()
        : line_(std::make_shared<typename Stream<T>::Line>()) {}
    StreamSource(StreamSource&&) = default;
    StreamSource& operator=(StreamSource&&) = default;
    ~StreamSource() {
        if (line_)
            finish();
    }

    Stream<T> stream() const { return Stream<T>(line_); }
    bool isWanted() const { return line_.use_count() > 1; }

    void push(T value) {
        if (auto reader = std::exchange(line_->reader, std::nullopt))
            reader->complete(std::move(value));
        else
            line_->waiting.push_back(std::move(value));
    }
    void finish() {
        line_->ended = true;
        if (auto reader = std::exchange(line_->reader, std::nullopt))
            reader->complete(std::nullopt);
    }
    void fail(std::exception_ptr error) {
        line_->error = error;
        if (auto reader = std::exchange(line_->reader, std::nullopt))
            reader->fail(std::move(error));
    }

private:
    std::shared_ptr<typename Stream<T>::Line> line_;
};
