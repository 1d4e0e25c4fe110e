#pragma once

#include "platform/async/task.h"

#include <QQmlEngine>

/// One thing that a page loads as a whole, as PagedList is for lists. The page owns it, LoadingStates shows
/// it:
///
///     Task<Json> fetch();
///     void load() { loading_.run(fetch(), [this](Json info) { info_ = std::move(info); emit changed(); }); }
///
/// `fetch` touches nothing of the page and throws what a person is to read. `take` puts the result there, and
/// may throw as well when that cannot be read; it is only called for the newest run.
class Loading : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Given by a page")
    /// True from the start: nothing is there, and nobody has said that it cannot be had.
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    /// Something was loaded. It stays while it is loaded anew, and when that fails.
    Q_PROPERTY(bool isThere READ isThere NOTIFY changed)
    /// Why nothing is there; empty when something is.
    Q_PROPERTY(QString errorText READ errorText NOTIFY changed)

public:
    bool isLoading() const { return isLoading_; }
    bool isThere() const { return isThere_; }
    const QString& errorText() const { return errorText_; }

    template <class T> Task<> run(Task<T> fetching, std::type_identity_t<std::function<void(T)>> take) {
        const int mine = begin();
        QString problem;
        bool isTaken = false;
        try {
            T result = co_await std::move(fetching);
            if (mine != newest_)
                co_return;
            take(std::move(result));
            isTaken = true;
        } catch (const Cancelled&) {
            // The session has ended, which is nothing to tell whoever signs in next.
        } catch (const std::exception& error) {
            problem = ::errorText(error);
        }
        if (mine == newest_)
            end(isTaken, problem);
    }

    /// Forgets what is there, before another season or person is loaded.
    void reset();

signals:
    void changed();
    /// What is shown is old; LoadingStates says so in a toast.
    void refreshFailed(const QString& errorText);

private:
    int begin();
    void end(bool isTaken, const QString& problem);

    int newest_ = 0;
    bool isLoading_ = true;
    bool isThere_ = false;
    QString errorText_;
};
