#pragma once

#include "app/ui/lists/paged_list.h"

/// Lists for the samples, with pages that come at once, never, or with an error.
class GallerySamples : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(PagedListModel* films READ films CONSTANT)
    Q_PROPERTY(PagedListModel* nothing READ nothing CONSTANT)
    Q_PROPERTY(PagedListModel* failing READ failing CONSTANT)
    Q_PROPERTY(PagedListModel* messages READ messages CONSTANT)

public:
    GallerySamples();

    PagedListModel* films() { return &films_; }
    PagedListModel* nothing() { return &nothing_; }
    PagedListModel* failing() { return &failing_; }
    PagedListModel* messages() { return &messages_; }

    /// A new line of the conversation.
    Q_INVOKABLE void say(const QString& text);

private:
    using List = PagedList<QVariantMap>;

    List films_;
    List nothing_;
    List failing_;
    List messages_;
    int said_ = 0;
};
