#pragma once

#include "platform/async/task.h"

#include <QRect>
#include <QVariant>

#include <atomic>
#include <map>

struct mpv_handle;
struct mpv_event;

/// Where mpv puts a film's picture into the whole that it draws. What lies around it stays black.
struct PicturePlace {
    QSize whole;
    QRect picture;
};

/// What mpv refused.
class MpvError : public Failure {
public:
    MpvError(int code, const QString& about);
    int code() const { return code_; }

private:
    int code_;
};

/// One mpv player. Lives on the UI thread and never blocks it: commands and properties are queued to the
/// player in the order of the calls, and everything that comes back arrives through the event loop.
class MpvHandle : public QObject {
    Q_OBJECT

public:
    using Options = std::vector<std::pair<QByteArray, QByteArray>>;

    /// Options that this version of mpv doesn't know are passed over. Throws when mpv can't start.
    explicit MpvHandle(const Options& options, QObject* parent = nullptr);
    /// The player itself ends in the background, once no video item draws from it any more.
    ~MpvHandle() override;

    /// Calls the function with the property's value, now and after every change; invalid when it has none.
    /// Changes of one moment come in the order in which the properties were observed.
    void observe(const QByteArray& property, std::function<void(QVariant)> changed);

    /// Texts, numbers, bools and lists of texts. The task fails with MpvError.
    Task<> setProperty(QByteArray name, QVariant value);
    Task<QVariant> property(QByteArray name);
    /// A command with its arguments, each exactly as given.
    Task<QVariant> command(QVariantList arguments);
    /// The same, answered before any event that follows it; with nothing when the command failed.
    void command(const QVariantList& arguments, std::function<void(const QVariant&)> answered);

    /// Where the picture goes, as its video item says.
    enum class Surface { none, expected, ready };
    Surface surface() const { return surface_; }
    void setSurface(Surface surface);
    /// Empty without a film, and with subtitles, which may lie beside the picture.
    PicturePlace picturePlace() const;

    /// Stops each opening at the named point, until resume() is called with the number that held() gives.
    void holdAt(const QByteArray& point);
    void resume(quint64 number);

    /// The player for those who draw its picture on another thread; it lives as long as they hold it.
    std::shared_ptr<mpv_handle> shared() const { return mpv_; }

signals:
    void surfaceChanged();
    void picturePlaceChanged();
    void held(quint64 number);
    /// The number is that of the playlist entry, as "loadfile" gave it.
    void fileStarted(qint64 entry);
    void fileLoaded();
    void fileEnded(qint64 entry, int error);
    /// The playlist entry was a playlist; its first item comes next.
    void fileRedirected(qint64 entry, qint64 next);
    void seekStarted();
    /// Playback goes on after a start or a seek, with the first picture shown.
    void playbackRestarted();
    void message(const QString& prefix, const QString& level, const QString& text);

private:
    using Answer = std::function<void(int error, const QVariant& result)>;
    quint64 expect(Answer answer);
    void send(const QVariantList& arguments, const Answer& answer);
    void drain();
    void handle(const mpv_event& event);
    void answer(const mpv_event& event);
    static void wakeUp(void* self);

    std::shared_ptr<mpv_handle> mpv_;
    std::map<quint64, Answer> replies_;
    std::map<quint64, std::function<void(QVariant)>> observers_;
    quint64 lastId_ = 0;
    Surface surface_ = Surface::none;
    /// The properties of mpv that tell where the picture is.
    QVariantMap pictureProperties_;
    std::atomic<bool> drainQueued_ = false;
};
