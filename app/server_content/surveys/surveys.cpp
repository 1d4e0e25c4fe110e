/*
 * Decides whether the signed-in person is asked a survey, opens the sheet and keeps the list of
 * skipped surveys. showActiveSurvey passes a row of checks and ends quietly at the first that
 * fails. It only reads the list; SurveySheet adds to it after the service has taken a dismissal.
 */
#include "app/server_content/surveys/surveys.h"

#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/quiet_moments.h"
#include "app/server_content/surveys/survey.h"
#include "app/server_content/surveys/survey_requests.h"
#include "platform/text/log.h"

namespace {

constexpr int mostRemembered = 50;

// One list for each user, so that a skip by one person hides nothing from another on the same
// machine.
QString surveyDismissedKey(qint64 userId) { return QStringLiteral("survey_dismissed_ids_%1").arg(userId); }

} // namespace

Task<> showActiveSurvey(AppContext& context) {
    auto& session = context.get<AuthSession>();
    co_await context.get<AppConfigProvider>().fetchFromServer();
    if (!session.isSignedIn())
        co_return;
    const Json survey = co_await fetchActiveSurvey(session);
    if (survey.is_null())
        co_return;
    const QString id = readSurvey(survey).id;
    logLine(QStringLiteral("获取到的调查问题: ") + id);
    const qint64 userId = session.userId();
    if (userId != 0 && dismissedSurveyIds(context.get<Preferences>(), userId).contains(id))
        co_return;
    auto& moments = context.get<QuietMoments>();
    if (!co_await moments.next())
        co_return;
    // Awaited only further down, so that holdHandsBack is called before the answer is waited for.
    const Task<QVariant> answer =
        context.get<Navigator>().open("SurveySheet", {{"survey", jsonToVariant(survey)}});
    moments.holdHandsBack();
    if (!(co_await answer).toBool())
        co_return;
    // Fetched for the log line alone; nothing is stored from it.
    const QStringList answered = co_await fetchAnsweredSurveyIds(session);
    logLine(QStringLiteral("用户回答了问题，标记为已回答: %1").arg(answered.contains(id) ? id : "?"));
}

QStringList dismissedSurveyIds(const Preferences& preferences, qint64 userId) {
    return preferences.texts(surveyDismissedKey(userId)).value_or(QStringList());
}

void rememberDismissedSurvey(Preferences& preferences, qint64 userId, const QString& surveyId) {
    QStringList ids = dismissedSurveyIds(preferences, userId);
    if (ids.contains(surveyId))
        return;
    ids.append(surveyId);
    // Drops the oldest from the front: of 51 ids mid(1) keeps the last 50, while up to 50 stay
    // whole.
    ids = ids.mid(std::max<qsizetype>(0, ids.size() - mostRemembered));
    preferences.set(surveyDismissedKey(userId), variantToJson(ids));
}

void addSurveys(AppContext& context) {
    PagesOf(context.get<Navigator>(), "Kivora/Surveys").add("SurveySheet", "SurveySheetView", Route::Sheet);
}
