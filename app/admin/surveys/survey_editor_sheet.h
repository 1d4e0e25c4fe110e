#pragma once

#include "app/admin/console/admin_editor.h"
#include "app/admin/surveys/listed_survey.h"
#include "app/admin/surveys/survey_draft.h"
#include "app/ui/controls/form_field.h"

#include <QStringListModel>

/// Writes a survey, new or known. Stays open until the service has taken it, so that nothing is lost. Owned
/// by its view.
class SurveyEditorSheet : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT
    /// One without an id is new. Set once.
    Q_PROPERTY(ListedSurvey survey READ survey WRITE setSurvey)
    Q_PROPERTY(bool isNew READ isNew NOTIFY changed)
    /// Its kind and its options can no longer change.
    Q_PROPERTY(bool hasAnswers READ hasAnswers NOTIFY changed)
    Q_PROPERTY(FormField* title READ title CONSTANT)
    Q_PROPERTY(FormField* question READ question CONSTANT)
    Q_PROPERTY(QString type READ type WRITE setType NOTIFY changed)
    Q_PROPERTY(bool isChoice READ isChoice NOTIFY changed)
    Q_PROPERTY(QAbstractItemModel* options READ options CONSTANT)
    /// The same, one in each line.
    Q_PROPERTY(QString optionLines READ optionLines WRITE setOptionLines NOTIFY changed)
    /// As typed; empty for no limit.
    Q_PROPERTY(QString leastChoices MEMBER leastChoices_ NOTIFY changed)
    Q_PROPERTY(QString mostChoices MEMBER mostChoices_ NOTIFY changed)
    Q_PROPERTY(QString showResults MEMBER showResults_ NOTIFY changed)
    /// What is wrong with the options.
    Q_PROPERTY(QString problem READ problem NOTIFY changed)

public:
    SurveyEditorSheet();

    const ListedSurvey& survey() const { return survey_; }
    void setSurvey(const ListedSurvey& survey);
    bool isNew() const { return survey_.id.isEmpty(); }
    bool hasAnswers() const { return survey_.hasAnswers(); }
    FormField* title() { return &title_; }
    FormField* question() { return &question_; }
    const QString& type() const { return type_; }
    void setType(const QString& type);
    bool isChoice() const { return isChoiceSurvey(type_); }
    QAbstractItemModel* options() { return &options_; }
    QString optionLines() const { return options_.stringList().join('\n'); }
    void setOptionLines(const QString& lines);
    const QString& problem() const { return problem_; }

    Q_INVOKABLE static QString typeLabel(const QString& type) { return surveyTypeLabel(type); }
    Q_INVOKABLE void writeOption(int row, const QString& text);
    Q_INVOKABLE void addOption();
    Q_INVOKABLE void removeOption(int row);
    Q_INVOKABLE void save() { upload(); }

signals:
    void changed();
    /// The options are not right yet: the person should see why.
    void problemFound();

private:
    Task<> upload();
    SurveyDraft draft() const;
    void setProblem(const QString& problem);
    /// One cannot choose without two options.
    void offerOptions();

    ListedSurvey survey_;
    FormField title_;
    FormField question_;
    QString type_ = QStringLiteral("text");
    QStringListModel options_;
    QString leastChoices_, mostChoices_;
    QString showResults_ = QStringLiteral("never");
    QString problem_;
};
