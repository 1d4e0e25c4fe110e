#pragma once

#include "app/sources/media_server/pages/media_screen.h"
#include "app/sources/media_server/pages/media_section.h"

/// The front page of the person's media server. Each row appears when it has arrived. Owned by its view.
class EmbyHomePage : public MediaScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(State state READ state NOTIFY changed)
    /// Why there is nothing to see.
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    /// Maps: "card", "name", "picture", "logo", "facts" and "overview".
    Q_PROPERTY(QVariantList recommended READ recommended NOTIFY recommendedChanged)
    /// What the person has begun, and what follows it.
    Q_PROPERTY(QVariantList begun READ begun NOTIFY sectionsChanged)
    /// Maps: "name" and "picture".
    Q_PROPERTY(QVariantList libraries READ libraries NOTIFY sectionsChanged)
    Q_PROPERTY(QVariantList latest READ latest NOTIFY sectionsChanged)

public:
    enum State { LoggedOut, Loading, Failed, Content };
    Q_ENUM(State)

    void opened() override;

    State state() const;
    QString problem() const;
    bool isLoading() const { return loadsUnderWay_ > 0; }
    const QVariantList& recommended() const { return recommended_; }
    QVariantList begun() const { return asList(begun_); }
    QVariantList libraries() const;
    QVariantList latest() const { return asList(latest_); }

    Q_INVOKABLE void openLibrary(int index);
    Q_INVOKABLE void reload() { refresh(); }
    Q_INVOKABLE void tryAgain() { retry(); }

    Task<> refresh();
    Task<> retry();

signals:
    void recommendedChanged();
    void sectionsChanged();

private:
    using Sections = std::vector<std::unique_ptr<MediaSection>>;
    static QVariantList asList(const Sections& sections);

    void startOver();
    void watchLoginState();
    Task<> recheckOnResume();
    /// False when something could not be loaded; the person has been told.
    Task<bool> loadHome(bool isForced);
    Task<> loadSections(bool isForced);
    Task<> loadRecommended();
    void showLibraries(const Json& libraries);
    bool hasContent() const;

    Sections begun_;
    Sections latest_;
    Json libraries_ = Json::array();
    QVariantList recommended_;
    LatestRun loading_;
    LatestRun recommending_;
    QString problem_;
    int loadsUnderWay_ = 0;
    bool wasLoggedIn_ = false;
};
