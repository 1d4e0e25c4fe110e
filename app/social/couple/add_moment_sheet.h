#pragma once

#include "app/core/screen.h"

#include <QDate>

/// Records a moment: a picture, its day and a caption. Stays open until the service has taken it, so that
/// nothing is lost. Owned by its view.
class AddMomentSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString file MEMBER file_ REQUIRED)
    Q_PROPERTY(QString preview READ preview NOTIFY changed)
    Q_PROPERTY(QString day READ day NOTIFY changed)
    Q_PROPERTY(bool isSaving READ isSaving NOTIFY changed)

public:
    QString preview() const;
    QString day() const { return date_.toString(Qt::ISODate); }
    bool isSaving() const { return isSaving_; }

    Q_INVOKABLE void chooseDay() { pickDay(); }
    Q_INVOKABLE void submit(const QString& caption) { saveMoment(caption); }
    Task<> saveMoment(QString caption);

signals:
    void changed();
    void saved();

private:
    void opened() override;
    Task<> pickDay();

    QString file_;
    QDate date_;
    bool isSaving_ = false;
    bool isUnanswered_ = false;
};
