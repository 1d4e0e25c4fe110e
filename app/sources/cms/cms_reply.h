#pragma once

#include "platform/async/failure.h"
#include "platform/text/json.h"

#include <QQmlEngine>

#include <chrono>

/// What a source answers, in the form that such sources share. Each part fails to be read with a
/// SourceProblem when it is of another form, and is read again from what toJson wrote.

struct CmsCategory {
    static CmsCategory fromJson(const Json& record);
    Json toJson() const;

    qint64 typeId = 0;
    qint64 typeParentId = 0;
    QString typeName;
};

/// A film or a series in the list of a source.
class CmsVideo {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString title READ title CONSTANT)
    Q_PROPERTY(QString cover READ cover CONSTANT)
    Q_PROPERTY(QString remarks READ remarks CONSTANT)

public:
    static CmsVideo fromJson(const Json& record);
    Json toJson() const;

    QString title() const { return vodName.isEmpty() ? QStringLiteral("未知标题") : vodName; }
    /// Only addresses of the web: a source could name a file of this machine.
    QString cover() const;
    QString remarks() const { return vodRemarks.trimmed(); }
    /// Tells it apart in its list.
    QString key() const { return QStringLiteral("cms_%1_%2").arg(vodId).arg(vodName); }
    /// What VideoDetailPage shows.
    QVariantMap record() const;

    qint64 vodId = 0;
    QString vodName;
    qint64 typeId = 0;
    QString typeName;
    QString vodEn;
    QString vodTime;
    QString vodRemarks;
    QString vodPlayFrom;
    std::optional<QString> vodPic;
    std::optional<QString> vodContent;
    std::optional<QString> vodPlayUrl;
    std::optional<QString> vodBlurb;
};

struct CmsReply {
    static CmsReply fromJson(const Json& record);
    Json toJson() const;

    qint64 code = 0;
    QString msg;
    qint64 page = 1;
    qint64 pageCount = 1;
    QString limit = QStringLiteral("20");
    qint64 total = 0;
    std::vector<CmsVideo> list;
    std::vector<CmsCategory> classes;
};

/// Of a play list, "第1集$address#第2集$address", what can be played: episodes without an address of the web
/// are left out.
QString playableList(const QString& playList);
/// Some sources write their stories as pieces of a web page: "<p>一条船&nbsp;一盏灯</p>".
QString withoutMarkup(const QString& story);
/// The address, when it is one of the web; else empty.
QString webAddress(const QString& address);
