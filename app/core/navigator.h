#pragma once

#include "app/core/app_context.h"
#include "platform/clock/clock.h"

#include <QAbstractListModel>
#include <QUrl>

/// One page, dialog or sheet that is open. Its view gets it as the property `route`.
class Route : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Opened by the Navigator")
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QUrl view READ view CONSTANT)
    Q_PROPERTY(Kind kind READ kind CONSTANT)
    Q_PROPERTY(QVariant arguments READ argumentsForView CONSTANT)
    Q_PROPERTY(bool holdsBack MEMBER holdsBack_ NOTIFY holdsBackChanged)
    Q_PROPERTY(bool isClosing READ isClosing NOTIFY isClosingChanged)

public:
    enum Kind { Page, Dialog, Sheet };
    Q_ENUM(Kind)

    Route(QString name, QUrl view, Kind kind, QVariantMap arguments)
        : name_(std::move(name))
        , view_(std::move(view))
        , kind_(kind)
        , arguments_(std::move(arguments)) {
        connect(this, &Route::cameIntoView, this, [this] { wasInView_ = true; });
    }

    const QString& name() const { return name_; }
    const QUrl& view() const { return view_; }
    Kind kind() const { return kind_; }
    const QVariantMap& arguments() const { return arguments_; }
    /// The lint knows no keys of a map and would warn of each.
    QVariant argumentsForView() const { return arguments_; }
    /// While true, "back", Esc and a click beside a dialog only emit backRequested, and the view decides.
    bool holdsBack() const { return holdsBack_; }
    bool isClosing() const { return isClosing_; }
    bool wasInView() const { return wasInView_; }

    /// Closes this one, wherever it lies, and gives its opener the answer. Further calls do nothing.
    Q_INVOKABLE void close(const QVariant& answer = {});
    /// Closes it over the person, who has not left it themselves.
    void takeAway();
    bool wasTakenAway() const { return wasTakenAway_; }
    /// What its opener hears when it is closed without an answer.
    void setUsualAnswer(const QVariant& answer) { usualAnswer_ = answer; }
    /// What the back button does: nothing any more while this is closing.
    Q_INVOKABLE void back();

signals:
    void holdsBackChanged();
    void isClosingChanged();
    void backRequested();
    /// All of it can be seen.
    void cameIntoView();

private:
    friend class Navigator;

    QString name_;
    QUrl view_;
    Kind kind_;
    QVariantMap arguments_;
    bool holdsBack_ = false;
    bool isClosing_ = false;
    bool wasInView_ = false;
    /// It closed because somebody went back.
    bool isLeft_ = false;
    bool wasTakenAway_ = false;
    QVariant usualAnswer_;
    Completer<QVariant> answer_;
};

/// Pages, dialogs and sheets by name. A feature adds its own at start-up; whoever wants one opens it by
/// name and may await its answer, without knowing the feature.
///
/// The model holds the open ones, lowest first; NavigationHost draws them over the root page. One that
/// closes stays in it for the length of its exit animation.
class Navigator : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(Navigator)
    Q_PROPERTY(Route* top READ top NOTIFY topChanged)

public:
    explicit Navigator(Clock& clock)
        : clock_(clock) {}

    /// Names are the page's class name ("SettingsPage") or, where links use one, its route ("/downloads").
    void add(const QString& name, const QUrl& view, Route::Kind kind = Route::Page);
    Q_INVOKABLE bool knows(const QString& name) const { return views_.contains(name); }
    /// For the root page, which is never opened; empty for a name that nobody added.
    Q_INVOKABLE QUrl viewOf(const QString& name) const { return views_.value(name).view; }

    /// Opens it on top. The answer is what its view closed it with, invalid when it was dismissed.
    /// Fails for a name that nobody added.
    Task<QVariant> open(const QString& name, const QVariantMap& arguments = {});
    /// The same for QML, which cannot await.
    Q_INVOKABLE void show(const QString& name, const QVariantMap& arguments = {}) { open(name, arguments); }

    /// Back button and Esc: true when something took it.
    Q_INVOKABLE bool back();
    /// Closes all of them, each as dismissed. The end of a session does this.
    void closeAll();

    /// The uppermost one that is not closing; null when only the root page is there.
    Route* top() const;

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "route"}}; }

signals:
    void topChanged();

private:
    struct View {
        QUrl view;
        Route::Kind kind = Route::Page;
    };

    Task<> removeAfterExit(Route* route);

    Clock& clock_;
    QHash<QString, View> views_;
    std::vector<std::unique_ptr<Route>> routes_;
};

/// The views of one QML module, for a feature that adds its pages:
///
///     const PagesOf account(context.get<Navigator>(), "Kivora/Account");
///     account.add("ChangeEmailPage", "ChangeEmailPageView");
class PagesOf {
public:
    PagesOf(Navigator& navigator, const char* module)
        : navigator_(navigator)
        , folder_(QStringLiteral("qrc:/qt/qml/%1/").arg(QLatin1String(module))) {}

    void add(const char* name, const char* view, Route::Kind kind = Route::Page) const {
        navigator_.add(QLatin1String(name), QUrl(folder_ + QLatin1String(view) + QLatin1String(".qml")),
                       kind);
    }

private:
    Navigator& navigator_;
    QString folder_;
};
