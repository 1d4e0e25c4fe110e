#pragma once

#include "app/ui/text/markdown_writer.h"

#include <QPointer>
#include <QQmlEngine>
#include <QQuickTextDocument>
#include <QRectF>

/// Writes a Markdown text into the document of a text view, and tells where the things lie that the view
/// draws around the text.
class MarkdownLayout : public QObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    QML_ELEMENT
    Q_PROPERTY(QQuickTextDocument* document MEMBER view_ NOTIFY inputChanged)
    Q_PROPERTY(QString markdown MEMBER markdown_ NOTIFY inputChanged)
    /// How many things are drawn around the text; the others are left out.
    Q_PROPERTY(int mostMarks MEMBER mostMarks_ NOTIFY inputChanged)
    /// The text as it is read, without marks of any kind.
    Q_PROPERTY(QString plainText READ plainText NOTIFY marksChanged)
    /// Of each: kind ("bullet", "number", "quote", "code", "rule"), x, y, width, height, text, and the
    /// baseline of its first line.
    Q_PROPERTY(QVariantList marks READ marks NOTIFY marksChanged)
    /// Of each: target, text, and its areas, one on each line that it runs over.
    Q_PROPERTY(QVariantList links READ links NOTIFY linksChanged)

public:
    /// Of a text that a stranger wrote. Whoever looks at it waits for its layout.
    static constexpr int mostCharacters = 10'000;

    void classBegin() override {}
    void componentComplete() override;

    QString plainText() const;
    const QVariantList& marks() const { return shown_; }
    const QVariantList& links() const { return links_; }

signals:
    void inputChanged();
    void marksChanged();
    void linksChanged();

private:
    void writeSoon();
    void write();
    void place();
    void placeLinks();

    QPointer<QQuickTextDocument> view_;
    QString markdown_;
    int mostMarks_ = 300;
    const Theme* theme_ = nullptr;
    bool isDue_ = false;
    std::vector<MarkdownMark> marks_;
    QVariantList shown_;
    QVariantList links_;
};
