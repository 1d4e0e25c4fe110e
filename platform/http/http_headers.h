#pragma once

#include <QString>

#include <utility>
#include <vector>

/// Header lines in their order. Names are compared without regard to case. A name or value that could
/// not stand in one line is refused with a Failure.
class HttpHeaders {
public:
    using Line = std::pair<QString, QString>;

    HttpHeaders() = default;
    HttpHeaders(std::initializer_list<Line> lines);

    /// Whether a header can be called so.
    static bool isName(const QString& text);

    bool contains(const QString& name) const;
    /// The first value of that name, empty when there is none.
    QString value(const QString& name) const;
    /// Replaces every line of that name.
    void set(const QString& name, const QString& value);
    /// Adds a line beside others of that name, as replies do with Set-Cookie.
    void add(const QString& name, const QString& value);
    void remove(const QString& name);

    auto begin() const { return lines_.begin(); }
    auto end() const { return lines_.end(); }

private:
    std::vector<Line> lines_;
};
