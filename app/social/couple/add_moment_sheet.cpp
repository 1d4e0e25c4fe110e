/*
 * Sends a picture with its day and caption, and emits saved() once the sending has succeeded. The
 * day starts as today and can be moved by the date picker. Two flags guard the sending: isSaving_
 * lets one run at a time, and isUnanswered_ remembers that the last failure left the outcome open,
 * so that the next try asks first.
 */
#include "app/social/couple/add_moment_sheet.h"

#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/ui/media/picture_upload.h"
#include "app/ui/pickers/pickers.h"

#include <QUrl>

namespace {

/// As high as it likes.
constexpr QSize largestPicture{1600, 16000};

} // namespace

void AddMomentSheet::opened() {
    date_ = app<Clock>().now().date();
    emit changed();
}

QString AddMomentSheet::preview() const { return QUrl::fromLocalFile(file_).toString(); }

Task<> AddMomentSheet::pickDay() {
    const DayLimits limits{QDate(2015, 1, 1), app<Clock>().now().date()};
    const std::optional<QDate> day = co_await showDatePickerDialog(app<Navigator>(), date_, limits);
    if (!day)
        co_return;
    date_ = *day;
    emit changed();
}

Task<> AddMomentSheet::saveMoment(QString caption) {
    // While a sending is under way the question is skipped, and the call ends at the next test
    // instead.
    if (isUnanswered_ && !isSaving_ && !co_await app<Notices>().confirmSendingAgain())
        co_return;
    // Tested only after the wait above, because two calls may both have been waiting for the
    // answer; the first to go on sets the flag and the second leaves.
    if (std::exchange(isSaving_, true))
        co_return;
    emit changed();
    // Runs on every way out, the co_return in the catch included, so the sheet can be submitted
    // again after a failure.
    const Finally over(this, [this] {
        isSaving_ = false;
        emit changed();
    });
    const QPointer<Route> sheet = app<Navigator>().top();
    try {
        Multipart form{{.name = "moment_date", .data = day().toUtf8()},
                       {.name = "caption", .data = caption.trimmed().toUtf8()}};
        MultipartField picture = co_await pictureToSend(file_, largestPicture);
        form.push_back(std::move(picture));
        const Task<Json> sending = sendPicture(app<ApiClient>(), "/api/social/couple/moments", form);
        co_await sending;
    } catch (const Failure& failure) {
        // After a lost connection or a timeout the service may have stored the moment all the
        // same. Any other Failure sets this back to false, and the next try is sent without a
        // question.
        isUnanswered_ = dynamic_cast<const HttpConnectionError*>(&failure) ||
                        dynamic_cast<const HttpTimeoutError*>(&failure);
        // However the sheet is left then, the list behind it looks.
        if (isUnanswered_ && sheet)
            sheet->setUsualAnswer(true);
        co_return app<Notices>().showErrorToast(QStringLiteral("保存失败: ") + failure.message());
    }
    app<Notices>().showSuccessToast(QStringLiteral("记录已保存"));
    emit saved();
}
