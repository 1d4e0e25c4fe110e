#pragma once

#include "app/core/screen.h"

/// How the text in a search field could go on, told half a second after the last key. A member of the page
/// that searches; SuggestingSearchField shows them.
class Suggestions : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the page that searches")
    Q_PROPERTY(QStringList words READ words NOTIFY changed)

public:
    using Source = std::function<Task<QStringList>(QString text)>;

    Suggestions(const Screen& page, Source source)
        : page_(page)
        , source_(std::move(source)) {}

    const QStringList& words() const { return words_; }

    Q_INVOKABLE void suggest(const QString& text) { find(text.trimmed()); }
    /// Somebody searches already: what is on its way comes too late.
    Q_INVOKABLE void dismiss() { find({}); }

signals:
    void changed();

private:
    Task<> find(QString text);
    void show(const QStringList& words);

    const Screen& page_;
    Source source_;
    QStringList words_;
    int newest_ = 0;
};
