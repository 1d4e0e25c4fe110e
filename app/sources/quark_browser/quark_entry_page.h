#pragma once

#include "app/core/screen.h"

/// Leads into the drive, whose own page takes its place as soon as the last sign-in is there again. Where
/// that cannot be read it asks for a new one.
class QuarkEntryPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isChecking READ isChecking NOTIFY changed)
    /// Asks for a sign-in; empty while none is needed.
    Q_PROPERTY(QString problem READ problem NOTIFY changed)

public:
    bool isChecking() const { return isChecking_; }
    const QString& problem() const { return problem_; }

    Q_INVOKABLE void signIn() { startLogin(); }

signals:
    void changed();
    void closeRequested();

private:
    void opened() override { checkLogin(); }
    Task<> checkLogin();
    Task<> startLogin();
    void openFileList();

    QString problem_;
    bool isChecking_ = true;
};
