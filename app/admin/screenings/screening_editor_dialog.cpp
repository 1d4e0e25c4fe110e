/*
 * Edits one screening in form fields and sends it to the service. opened() copies the record into
 * the fields first and then looks up the bots, while the pickers and setTimes() change times_ and
 * announce it through changed(). save() checks the fields, builds one body from them and emits
 * saved() after the service has accepted it. A refused save ends in a toast and leaves the fields
 * as they were typed.
 */
#include "app/admin/screenings/screening_editor_dialog.h"

#include "app/core/notices.h"
#include "app/room/record/room_readers.h"
#include "app/ui/pickers/pickers.h"
#include "platform/text/log.h"

void ScreeningEditorDialog::opened() {
    // Has to run before findBots(), which compares the service's bots with the botUserId_ set
    // here.
    initFromScreening(variantToJson(screening_));
    findBots();
}

void ScreeningEditorDialog::initFromScreening(const Json& record) {
    sourceRoomCode_.setText(roomText(record, "source_room_code"));
    title_.setText(roomText(record, "title"));
    videoUrl_.setText(roomText(record, "video_url"));
    coverUrl_.setText(roomText(record, "cover_url"));
    description_.setText(roomText(record, "description"));
    times_ = ScreeningTimes(record, app<Clock>().now().date());
    // Read from the field filled above, so a record with a room code opens in room mode even if it
    // has a video address too.
    isFromRoom_ = !sourceRoomCode_.text().isEmpty();
    isDaily_ = isNew() || flagAt(record, "daily_repeat");
    // A null or missing bot leaves botUserId_ at 0, the value that stands for no bot.
    if (const Json& bot = valueAt(record, "bot_user_id"); bot.is_number_integer())
        botUserId_ = bot.get<int>();
    emit changed();
}

void ScreeningEditorDialog::setTimes(const QString& times) {
    times_ = ScreeningTimes(parseJson(times).value_or(Json()), app<Clock>().now().date());
    emit changed();
}

Task<> ScreeningEditorDialog::findBots() {
    try {
        const AdminRequest request{.path = "/api/admin/room-bot/users", .needsCode = true};
        const Json reply = co_await sendAdminRequest(context(), request);
        QVariantList bots{QVariantMap{{"id", 0}, {"name", "不带 Bot"}}};
        // An inactive bot is left out unless this screening already uses it; without that
        // exception the current choice would have no entry in the list.
        for (const Json& bot : listAt(reply, "data"))
            if (flagAt(bot, "is_active") || intAt(bot, "id") == botUserId_)
                bots.append(QVariantMap{{"id", intAt(bot, "id")}, {"name", textAt(bot, "username")}});
        // The first entry is the choice of no bot, so a size of 1 means that the service offered
        // none, and the list is then left empty.
        bots_ = bots.size() > 1 ? bots : QVariantList();
        emit changed();
    } catch (const Failure& failure) {
        // The screening keeps the one that it has.
        logLine(QStringLiteral("加载 Bot 用户失败: ") + failure.message());
    }
}

Task<> ScreeningEditorDialog::askForDay() {
    // A picker that is closed without a choice gives no value, and the times stay untouched.
    const auto day = co_await showDatePickerDialog(app<Navigator>(), times_.day());
    if (!day)
        co_return;
    times_.setDay(*day);
    emit changed();
}

Task<> ScreeningEditorDialog::askForTime(ScreeningTimes::Moment moment) {
    const auto time = co_await showTimePickerDialog(app<Navigator>(), times_.at(moment).time());
    if (!time)
        co_return;
    times_.setTime(moment, *time);
    emit changed();
}

Task<> ScreeningEditorDialog::save() {
    auto& notices = app<Notices>();
    const QString room = sourceRoomCode_.text().trimmed();
    const QString title = title_.text().trimmed();
    const QString video = videoUrl_.text().trimmed();
    if (isSending())
        co_return;
    if (isFromRoom_ && room.isEmpty())
        co_return notices.showWarningToast(QStringLiteral("请填写来源房间码"));
    // The fields were trimmed above, so a title of mere spaces counts as missing. A screening from
    // a room may go without a title here.
    if (!isFromRoom_ && (title.isEmpty() || video.isEmpty()))
        co_return notices.showWarningToast(QStringLiteral("请填写放映标题与视频链接"));
    // Only the source that was chosen: one that opens with a room's code shows that room.
    Json body{{"title", title},
              {"description", description_.text().trimmed()},
              {"cover_url", coverUrl_.text().trimmed()},
              {"video_url", isFromRoom_ ? QString() : video},
              {"source_room_code", isFromRoom_ ? room : QString()},
              {"daily_repeat", isDaily_},
              {"bot_user_id", botUserId_ > 0 ? Json(botUserId_) : Json()}};
    // Adds "open_at", "start_at" and "end_at" in UTC to the body.
    body.update(times_.record());
    const QString path = QStringLiteral("/api/admin/screenings");
    // A new screening is posted to the collection; a known one is put to the path that ends in its
    // id.
    const AdminRequest request{.path = isNew() ? path : path + '/' + screening_["id"].toString(),
                               .method = isNew() ? "POST" : "PUT",
                               .body = body,
                               .makesAnother = isNew()};
    try {
        co_await send(request);
        // Reached only if send() did not throw, so a failure never reports a save.
        emit saved();
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("保存失败: ") + failure.message());
    }
}
