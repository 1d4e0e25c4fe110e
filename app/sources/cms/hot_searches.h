#pragma once

#include "app/core/screen.h"

/// Three words to begin a search with, out of those that many people look for. They stay until somebody wants
/// others, or until newer ones have come. A member of the page that shows them.
class HotSearches : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the page that searches")
    Q_PROPERTY(QStringList shown READ shown NOTIFY changed)

public:
    explicit HotSearches(const Screen& page)
        : page_(page) {}

    const QStringList& shown() const { return shown_; }

    /// Of today if possible, else older ones, else those that the client brings along.
    Task<> load();
    Q_INVOKABLE void refresh();

signals:
    void changed();

private:
    Task<> fetch();
    /// Fails when the service does not answer as it should; empty while none is named.
    Task<QStringList> fetchHotSearches();
    void take(const QStringList& words);
    void pick();

    const Screen& page_;
    QStringList words_;
    QStringList shown_;
};

/// What others search for that begins like this text; at most ten, and none when something goes wrong.
Task<QStringList> fetchSuggestions(AppContext& context, QString text);
