#pragma once

#include "app/admin/bots/bot_list.h"
#include "app/admin/bots/model_service.h"
#include "app/core/screen.h"
#include "platform/async/latest_run.h"

#include <QPointer>

/// The configuration of the bots that come into rooms. It is read as one document and saved as one; until it
/// could be read there is nothing to edit. Owned by its view.
class BotAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool isSaving READ isSaving NOTIFY changed)
    Q_PROPERTY(bool isLoaded READ isLoaded NOTIFY changed)
    /// Why there is nothing to edit.
    Q_PROPERTY(QString problem MEMBER problem_ NOTIFY changed)
    /// The service has another configuration than this page.
    Q_PROPERTY(bool isDirty READ isDirty NOTIFY changed)
    /// Something would be lost with the page.
    Q_PROPERTY(bool holdsEdits READ holdsEdits NOTIFY changed)
    /// What would be, and of which configuration it was made, for an UnsentText. It counts only while the service
    /// has that one: all is saved together, and would undo what others have changed.
    Q_PROPERTY(QStringList unsaved READ unsaved WRITE setUnsaved NOTIFY changed)
    Q_PROPERTY(QString accountsProblem MEMBER accountsProblem_ NOTIFY changed)
    Q_PROPERTY(QString searchProblem MEMBER searchProblem_ NOTIFY changed)
    Q_PROPERTY(BotList* bots READ bots CONSTANT)
    Q_PROPERTY(SummonSettings* summon READ summon CONSTANT)
    Q_PROPERTY(ModelService* modelService READ modelService CONSTANT)
    /// Whether anybody can call a bot, and the SnackTone of that.
    Q_PROPERTY(QString outlook READ outlook NOTIFY outlookChanged)
    Q_PROPERTY(int outlookTone READ outlookTone NOTIFY outlookChanged)

public:
    BotAdminPage();

    bool isLoading() const { return isLoading_; }
    bool isSaving() const { return isSaving_; }
    bool isLoaded() const { return isLoaded_; }
    bool isDirty() const { return isDirty_; }
    bool holdsEdits() const { return holdsEdits_; }
    QStringList unsaved() const;
    void setUnsaved(const QStringList& unsaved);
    BotList* bots() { return &bots_; }
    SummonSettings* summon() { return &summon_; }
    ModelService* modelService() { return &modelService_; }
    QString outlook() const;
    int outlookTone() const;

    Q_INVOKABLE void refresh() { reload(); }
    Q_INVOKABLE void search(const QString& text) { searchSummonUsers(text); }
    Q_INVOKABLE void submit() { save(); }
    Q_INVOKABLE void addBot() { createBotAccount(); }
    Q_INVOKABLE void removeBot(BotEditor* bot) { deleteBot(bot); }
    Q_INVOKABLE void leave() { confirmLeaving(); }

    Task<> load();
    Task<> searchSummonUsers(QString text);
    Task<> save();
    Task<> createBotAccount();
    Task<> deleteBot(QPointer<BotEditor> bot);

signals:
    void changed();
    void outlookChanged();
    void closeRequested();

protected:
    void opened() override { load(); }

private:
    /// Asks first when something would be lost.
    Task<> reload();
    Task<> confirmLeaving();
    Task<bool> mayDiscard();
    Task<> loadAccounts();

    /// What the service gave.
    void take(const Json& configuration);
    void applyConfig(const Json& configuration);
    Json written() const;
    void applyBotAccounts(const Json& accounts);
    /// Every account gets a bot.
    void completeBots();
    void markDirty();
    /// Takes the person to the first field that is wrong.
    bool checkFields();

    bool isLoading_ = false;
    bool isSaving_ = false;
    bool isLoaded_ = false;
    bool isDirty_ = false;
    bool holdsEdits_ = false;
    /// The configuration that the service has, as a short text.
    QString loaded_;
    QString problem_;
    QString accountsProblem_;
    QString searchProblem_;
    LatestRun searches_;
    BotAccounts accounts_;
    SummonSettings summon_;
    BotList bots_{accounts_, summon_};
    ModelService modelService_;
};
