#pragma once

#include "platform/mpv/mpv_handle.h"

#include <QQmlEngine>

/// A camera of this computer, from whose picture photos are taken.
class PhotoCamera : public QObject {
    Q_OBJECT
    QML_ELEMENT
    /// What a MpvVideoItem shows.
    Q_PROPERTY(MpvHandle* picture READ picture CONSTANT)
    /// It shows something, so that a photo can be taken.
    Q_PROPERTY(bool isReady READ isReady NOTIFY changed)
    /// Why there is no picture; empty while there is or may be one.
    Q_PROPERTY(QString problem READ problem NOTIFY changed)

public:
    /// The first camera, or what the player opens under that address.
    explicit PhotoCamera(QObject* parent = nullptr);
    PhotoCamera(const QString& address, QObject* parent);

    static bool isThereOne();

    MpvHandle* picture() { return player_.get(); }
    bool isReady() const { return isReady_; }
    const QString& problem() const { return problem_; }
    /// Keeps the picture of this moment in the file, as its ending says.
    Q_INVOKABLE void take(const QString& file) { save(file); }

signals:
    void changed();
    void taken(const QString& file);

private:
    void start();
    void open();
    void fail(const QString& problem);
    Task<> save(QString file);

    QString address_;
    std::unique_ptr<MpvHandle> player_;
    QString problem_;
    bool isReady_ = false;
};
