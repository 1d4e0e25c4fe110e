/*
 * Lists the surveys and lets administrators edit, switch, delete and look into them. Switching and
 * deleting both go through change(), which marks the survey as busy, sends the request and
 * refreshes the list on success. Its result tells the caller whether to go on, as a refusal has
 * already been shown by then.
 */
#include "app/admin/surveys/survey_admin_page.h"

#include "app/admin/surveys/survey_request.h"
#include "app/core/app_config_provider.h"
#include "app/core/notices.h"

Task<PagedList<ListedSurvey>::Page> SurveyAdminPage::load() {
    const AdminRequest request{.path = "/api/surveys"};
    PagedList<ListedSurvey>::Page page{.isLast = true};
    try {
        const Json reply = co_await sendAdminRequest(context(), request);
        for (const Json& record : recordsIn(reply, "surveys"))
            page.items.push_back(readListedSurvey(record));
    } catch (const Failure& failure) {
        throw Failure(surveyProblem(failure, QStringLiteral("加载调查失败")));
    }
    // The whole list comes in one reply, so this page is marked as the last one.
    co_return page;
}

Task<> SurveyAdminPage::openEditor(ListedSurvey survey) {
    const QVariantMap arguments{{"survey", QVariant::fromValue(survey)}};
    const QVariant isSaved = co_await app<Navigator>().open("SurveyEditorSheet", arguments);
    if (isSaved.toBool())
        surveys_.refresh();
}

void SurveyAdminPage::showAnswers(const ListedSurvey& survey) {
    app<Navigator>().show("SurveyAnswersPage",
                          {{"surveyId", survey.id}, {"surveyTitle", survey.shownTitle()}});
}

// The request comes with the part of the path after the survey's own: "/toggle" to switch, nothing
// to delete. It is taken by value because the full path is written into it.
Task<bool> SurveyAdminPage::change(QString id, AdminRequest request, QString refused) {
    busyIds_.append(id);
    emit busyIdsChanged();
    // Runs on every way out, the refusal included; otherwise the survey would stay busy.
    // removeOne() drops a single entry, so with two changes to one survey it stays busy until both
    // are answered.
    const Finally answered(this, [this, id] {
        busyIds_.removeOne(id);
        emit busyIdsChanged();
    });
    try {
        request.path = surveyPath(id) + request.path;
        co_await sendAdminRequest(context(), request);
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(surveyProblem(failure, refused));
        co_return false;
    }
    surveys_.refresh();
    co_return true;
}

Task<> SurveyAdminPage::toggleActive(ListedSurvey survey) {
    const AdminRequest request{
        .path = "/toggle", .method = "POST", .body = Json{{"active", !survey.isActive}}};
    const bool isChanged = co_await change(survey.id, request, QStringLiteral("更新状态失败"));
    if (!isChanged)
        co_return;
    // Awaited before the message, so the app's configuration has been asked for again by the time
    // the change is announced.
    co_await app<AppConfigProvider>().fetchFromServer(true);
    // The copy still holds the state before the change, so an active one here has just been
    // disabled.
    app<Notices>().showSnackBar(survey.isActive ? QStringLiteral("调查已禁用")
                                                : QStringLiteral("调查已启用"));
}

Task<> SurveyAdminPage::confirmDelete(ListedSurvey survey) {
    // Uses the raw title, so that an untitled survey is called 该调查 in the question instead of 无标题.
    const QString title = survey.title.isEmpty() ? QStringLiteral("该调查") : survey.title;
    const bool isConfirmed = co_await app<Notices>().confirmDeleting(
        QStringLiteral("确认删除"), QStringLiteral("确定要删除「%1」吗？").arg(title));
    if (!isConfirmed)
        co_return;
    const AdminRequest request{.method = "DELETE"};
    const bool isDeleted = co_await change(survey.id, request, QStringLiteral("删除失败"));
    if (isDeleted)
        app<Notices>().showSnackBar(QStringLiteral("调查已删除"));
}
