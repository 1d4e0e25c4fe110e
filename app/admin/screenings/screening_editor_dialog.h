#pragma once

#include "app/admin/console/admin_editor.h"
#include "app/admin/screenings/screening_times.h"
#include "app/ui/controls/form_field.h"

/// Plans a screening or changes one. Owned by its view.
class ScreeningEditorDialog : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT
    /// The record; empty for a new one.
    Q_PROPERTY(QVariantMap screening MEMBER screening_ REQUIRED)
    Q_PROPERTY(bool isNew READ isNew NOTIFY changed)
    Q_PROPERTY(FormField* sourceRoomCode READ sourceRoomCode CONSTANT)
    Q_PROPERTY(FormField* title READ title CONSTANT)
    Q_PROPERTY(FormField* videoUrl READ videoUrl CONSTANT)
    Q_PROPERTY(FormField* coverUrl READ coverUrl CONSTANT)
    Q_PROPERTY(FormField* description READ description CONSTANT)
    /// It shows what a room plays, in place of a video's address.
    Q_PROPERTY(bool isFromRoom MEMBER isFromRoom_ NOTIFY changed)
    Q_PROPERTY(bool isDaily MEMBER isDaily_ NOTIFY changed)
    /// All of them, in one text.
    Q_PROPERTY(QString times READ times WRITE setTimes NOTIFY changed)
    Q_PROPERTY(QString day READ day NOTIFY changed)
    Q_PROPERTY(QString openTime READ openTime NOTIFY changed)
    Q_PROPERTY(QString startTime READ startTime NOTIFY changed)
    Q_PROPERTY(QString endTime READ endTime NOTIFY changed)
    /// Those that can keep the guests company, with "id" and "name"; empty while they are not known.
    Q_PROPERTY(QVariantList bots MEMBER bots_ NOTIFY changed)
    /// 0 for none of them.
    Q_PROPERTY(int botUserId MEMBER botUserId_ NOTIFY changed)

public:
    bool isNew() const { return screening_.isEmpty(); }
    FormField* sourceRoomCode() { return &sourceRoomCode_; }
    FormField* title() { return &title_; }
    FormField* videoUrl() { return &videoUrl_; }
    FormField* coverUrl() { return &coverUrl_; }
    FormField* description() { return &description_; }
    QString times() const { return jsonText(times_.record()); }
    void setTimes(const QString& times);
    QString day() const { return times_.day().toString(QStringLiteral("yyyy年M月d日")); }
    QString openTime() const { return times_.text(ScreeningTimes::Opens); }
    QString startTime() const { return times_.text(ScreeningTimes::Starts); }
    QString endTime() const { return times_.text(ScreeningTimes::Ends); }

    Q_INVOKABLE void chooseDay() { askForDay(); }
    Q_INVOKABLE void chooseOpenTime() { askForTime(ScreeningTimes::Opens); }
    Q_INVOKABLE void chooseStartTime() { askForTime(ScreeningTimes::Starts); }
    Q_INVOKABLE void chooseEndTime() { askForTime(ScreeningTimes::Ends); }
    Q_INVOKABLE void submit() { save(); }
    Task<> save();

signals:
    void changed();

protected:
    void opened() override;

private:
    void initFromScreening(const Json& record);
    Task<> findBots();
    Task<> askForDay();
    Task<> askForTime(ScreeningTimes::Moment moment);

    QVariantMap screening_;
    FormField sourceRoomCode_, title_, videoUrl_, coverUrl_, description_;
    ScreeningTimes times_;
    bool isFromRoom_ = false;
    bool isDaily_ = true;
    QVariantList bots_;
    int botUserId_ = 0;
};
