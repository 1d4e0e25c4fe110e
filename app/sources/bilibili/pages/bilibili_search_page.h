#pragma once

#include "app/core/screen.h"
#include "app/sources/bilibili/bilibili_search.h"
#include "platform/async/latest_run.h"

/// Finds something to watch by its name. Its view closes with the link of what the person picks.
class BilibiliSearchPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// A BilibiliSearchType's id.
    Q_PROPERTY(QString type MEMBER type_ WRITE selectType NOTIFY changed)
    Q_PROPERTY(QStringList types READ types CONSTANT)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    Q_PROPERTY(QVariantList results READ results NOTIFY resultsChanged)
    Q_PROPERTY(bool hasPosters READ hasPosters NOTIFY changed)

public:
    static QStringList types();
    bool isLoading() const { return isLoading_; }
    const QString& problem() const { return problem_; }
    const QVariantList& results() const { return results_; }
    bool hasPosters() const { return type_ != QLatin1String("video"); }

    void selectType(const QString& type);
    Q_INVOKABLE static QString labelOf(const QString& type);
    /// An empty text goes back to where the page began.
    Q_INVOKABLE void search(const QString& text);
    Q_INVOKABLE void askForKeyword();

signals:
    void changed();
    void resultsChanged();

private:
    Task<> run();
    void clearResults();

    LatestRun latest_;
    QString type_ = types().first();
    QString text_;
    QString problem_;
    QVariantList results_;
    bool isLoading_ = false;
};
