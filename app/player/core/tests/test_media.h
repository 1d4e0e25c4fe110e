#pragma once

#include <QMap>
#include <QRegularExpression>
#include <QString>
#include <QTcpServer>

/// A folder with short videos, made once per build: film.mp4 (20 s, 320×180, upper half red, lower half blue,
/// with sound), film.m3u8 (the same in segments), film.ts (with a whole picture every 4 s), rounded.m3u8 (the
/// same in segments, which the list calls a millisecond longer than they are), fragments.m3u8 (in
/// segments of MP4, whose times begin at 100 s), apart.m3u8 (in such segments, the sound in others),
/// beside.m3u8 (the same with the pictures of film.ts, in segments of TS, and the sound begins 0.1 s later),
/// mpegts_v.m3u8 and fmp4_v.m3u8 (without sound, which lies in mpegts_a.m3u8 and fmp4_a.m3u8), late.mp4 (the
/// same with its index at the end), long.mp4 (thirty times the same), song.m4a (20 s), tracks.mkv (the film
/// with three sound tracks and five of subtitles, which read "1" to "5") and spoken.m3u8 (in segments, with the
/// first of these).
QString testMediaFolder();

/// Serves the folder on this machine, as badly as a test wants.
class MediaHost : public QTcpServer {
    Q_OBJECT

public:
    struct Request {
        QString path;
        QMap<QString, QString> headers;
    };

    MediaHost();
    QString address(const QString& file) const;

    /// Requests without these headers are refused; names in lower case.
    QMap<QString, QString> wanted;
    /// "Basic" or "Digest": "li" has to sign in that way, with the password "a:b @".
    QByteArray signIn;
    /// Every reply breaks off after so many bytes.
    std::optional<qint64> cutAfter;
    /// So many bytes are sent of a reply, then nothing more, and nothing closed.
    std::optional<qint64> holdsAfter;
    /// Replies tell no length and know no ranges, so that a cut looks like the end.
    bool streams = false;
    /// Nothing more is sent, and nothing closed.
    bool stalls = false;
    /// Everything is to be had there.
    QString movedTo;
    /// 404 for what is called like this.
    QRegularExpression missing;
    /// 503 for everything.
    bool refuses = false;

    std::vector<Request> requests;

private:
    void serve(QTcpSocket* socket);
    bool isSignedIn(const Request& request) const;
    void reply(QTcpSocket* socket, const Request& request);
    void send(QTcpSocket* socket, const QByteArray& body, qint64 sent);
};
