/*
 * Shows a SourceRoom to the dialog and collects what the person answers. The constant properties
 * come from the wishes and do not change while the dialog is open. Answers live in the episode
 * choice and the two extra members, and each change is told through `changed`, upon which
 * canSubmit is read again. submit() starts create(), and `created` carries the finished room out.
 */
#pragma once

#include "app/room/making/episode_choice.h"
#include "app/room/making/room_form.h"
#include "app/room/making/source_room.h"

/// The form of createSourceRoom. Belongs to its open dialog.
class SourceRoomForm : public RoomForm {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by createSourceRoom")
    Q_PROPERTY(QString title READ title CONSTANT)
    Q_PROPERTY(QString subtitle READ subtitle CONSTANT)
    Q_PROPERTY(QString nameHint READ nameHint CONSTANT)
    Q_PROPERTY(QList<int> memberChoices READ memberChoices CONSTANT)
    Q_PROPERTY(bool asksForLimit READ asksForLimit CONSTANT)
    Q_PROPERTY(bool asksForPrivacy READ asksForPrivacy CONSTANT)
    Q_PROPERTY(QString note READ note CONSTANT)
    Q_PROPERTY(QString noteIcon READ noteIcon CONSTANT)
    Q_PROPERTY(bool canImport READ canImport CONSTANT)
    /// Null when there is nothing to choose.
    Q_PROPERTY(EpisodeChoice* episodes READ episodes CONSTANT)
    Q_PROPERTY(QString extraView READ extraView CONSTANT)
    Q_PROPERTY(QVariantMap extraArguments READ extraArguments CONSTANT)
    Q_PROPERTY(QVariant extra MEMBER extra_ NOTIFY changed)
    Q_PROPERTY(bool isExtraPending MEMBER isExtraPending_ NOTIFY changed)
    Q_PROPERTY(bool canSubmit READ canSubmit NOTIFY changed)

public:
    SourceRoomForm(AppContext& context, SourceRoom room);

    QString title() const;
    const QString& subtitle() const { return room_.subtitle; }
    const QString& nameHint() const { return room_.nameHint; }
    const QList<int>& memberChoices() const { return room_.memberChoices; }
    bool asksForLimit() const { return room_.asksForLimit; }
    bool asksForPrivacy() const { return room_.asksForPrivacy; }
    const QString& note() const { return room_.note; }
    const QString& noteIcon() const { return room_.noteIcon; }
    bool canImport() const { return bool(room_.importInstead); }
    // One episode gives null too, though episodes_ holds it as chosen, so findVideo still receives
    // {0}.
    EpisodeChoice* episodes() { return room_.episodes.names.size() > 1 ? &episodes_ : nullptr; }
    const QString& extraView() const { return room_.extraView; }
    const QVariantMap& extraArguments() const { return room_.extraArguments; }
    bool canSubmit() const;

    // QML has no use for the task, so it is let go here; create() itself tells the person about a
    // Failure.
    Q_INVOKABLE void submit() { create(); }
    Task<> create();

signals:
    void created(const QVariantMap& room);

private:
    /// None when there is nothing to play; the person has been told why.
    Task<std::optional<Json>> findVideo();

    // Has to stay above extra_: members are initialised in the order of declaration, and extra_
    // copies its first value from here.
    SourceRoom room_;
    // Part of the form itself, so the pointer that episodes() gives is good only as long as the
    // form lives.
    EpisodeChoice episodes_;
    QVariant extra_;
    // Set by the source's own view while its answer is not ready; canSubmit() is false until it is
    // cleared.
    bool isExtraPending_ = false;
};
