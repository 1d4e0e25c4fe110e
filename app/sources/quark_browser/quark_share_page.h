#pragma once

#include "app/core/screen.h"
#include "app/sources/quark/quark_shares.h"
#include "app/sources/quark_browser/share_tree.h"

/// What a link to somebody's drive shares. Videos play from here, and all of it can be saved into the
/// person's own drive.
class QuarkSharePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Set once.
    Q_PROPERTY(QString link MEMBER link_)
    Q_PROPERTY(QString passcode MEMBER passcode_)

    Q_PROPERTY(ShareTree* tree READ tree CONSTANT)
    Q_PROPERTY(int itemCount READ itemCount NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool isSaving READ isSaving NOTIFY changed)
    /// "已转存 12 项"; empty until something was saved.
    Q_PROPERTY(QString savedText READ savedText NOTIFY changed)
    Q_PROPERTY(QString savedPlace READ savedPlace NOTIFY changed)

public:
    ShareTree* tree() { return &tree_; }
    int itemCount() const { return int(contents_.items.size()); }
    bool isLoading() const { return isLoading_; }
    bool isSaving() const { return isSaving_; }
    QString savedText() const;
    QString savedPlace() const;

    /// Of the tree's rows, by their item.
    Q_INVOKABLE bool isVideo(int item) const { return isShareVideo(contents_.items[size_t(item)]); }
    Q_INVOKABLE bool hasSubtitle(int item) const;
    Q_INVOKABLE QString sizeOf(int item) const;
    Q_INVOKABLE QString iconOf(int item) const;
    /// "ZIP"; "文件" for a name without a type.
    Q_INVOKABLE QString typeOf(int item) const;

    Q_INVOKABLE void play(int item) { playItem(contents_.items[size_t(item)]); }
    Q_INVOKABLE void saveAll() { save(); }
    Q_INVOKABLE void openSavedFolder();

signals:
    void changed();
    void closeRequested();

private:
    void opened() override;
    Task<> load();
    Task<> playItem(Json item);
    Task<> save();
    /// Says why somebody has to be signed in; true once they are.
    Task<bool> isSignedInFor(QString reason);
    /// A video of one's own plays as it is, any other from a copy in one's own drive.
    Task<QuarkShares::Saved> playableCopy(Json item);
    Task<QVariantList> subtitleOf(Json item);
    /// Only what lies at the top: the rest comes along with its folder.
    std::vector<Json> itemsToSave() const;

    QString link_;
    QString passcode_;
    QuarkShareContents contents_;
    ShareTree tree_;
    std::optional<QuarkBatchSaveResult> saved_;
    /// The copies of files that were played, by the ids that those have in the share.
    QHash<QString, QuarkShares::Saved> copies_;
    bool isLoading_ = false;
    bool isSaving_ = false;
};

/// "1.5GB", "512MB"; empty for nothing.
QString formatShareSize(const Json& bytes);
