#pragma once

#include "app/core/screen.h"

/// The account of a drive, which the drive has to take before it is kept. Owned by its view.
class DriveCredentialsSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString drive MEMBER drive_)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString accountLabel READ accountLabel NOTIFY changed)
    /// As they were kept; the fields begin with them.
    Q_PROPERTY(QString account MEMBER account_ NOTIFY loaded)
    Q_PROPERTY(QString password MEMBER password_ NOTIFY loaded)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    Q_PROPERTY(bool isSaving READ isSaving NOTIFY changed)

public:
    QString title() const;
    QString accountLabel() const;
    const QString& problem() const { return problem_; }
    bool isSaving() const { return isSaving_; }

    Q_INVOKABLE void save(const QString& account, const QString& password) { verify(account, password); }
    Task<> verify(QString account, QString password);

signals:
    void changed();
    void loaded();
    void saved();

private:
    void opened() override { load(); }
    Task<> load();

    QString drive_;
    QString account_;
    QString password_;
    QString problem_;
    bool isSaving_ = false;
};
