#pragma once

#include "app/admin/console/admin_request.h"
#include "app/admin/surveys/listed_survey.h"
#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"

/// All surveys of the service, for those who write them. Owned by its view.
class SurveyAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* surveys READ surveys CONSTANT)
    /// Of surveys with a change that the service has yet to accept.
    Q_PROPERTY(QStringList busyIds MEMBER busyIds_ NOTIFY busyIdsChanged)

public:
    PagedListModel* surveys() { return &surveys_; }

    Q_INVOKABLE void add() { openEditor({}); }
    Q_INVOKABLE void edit(const ListedSurvey& survey) { openEditor(survey); }
    Q_INVOKABLE void toggle(const ListedSurvey& survey) { toggleActive(survey); }
    Q_INVOKABLE void remove(const ListedSurvey& survey) { confirmDelete(survey); }
    Q_INVOKABLE void showAnswers(const ListedSurvey& survey);

    Task<> openEditor(ListedSurvey survey);
    Task<> toggleActive(ListedSurvey survey);
    Task<> confirmDelete(ListedSurvey survey);

signals:
    void busyIdsChanged();

private:
    Task<PagedList<ListedSurvey>::Page> load();
    /// Tells the person when it failed; the list is loaded anew when it did not.
    Task<bool> change(QString id, AdminRequest request, QString refused);

    PagedList<ListedSurvey> surveys_{[this](int) { return load(); }, &ListedSurvey::id, this};
    QStringList busyIds_;
};
