#pragma once

#include "app/core/screen.h"
#include "app/social/people/photo_source.h"
#include "app/social/people/profile_saver.h"
#include "app/ui/controls/form_field.h"

/// State of the editor of one's own profile. Owned by its view.
class ProfileEditPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// The person's own, as the service gave it.
    Q_PROPERTY(QVariantMap profile MEMBER profile_ NOTIFY changed)
    Q_PROPERTY(FormField* username READ username CONSTANT)
    Q_PROPERTY(FormField* signature READ signature CONSTANT)
    Q_PROPERTY(QStringList tags READ tags NOTIFY changed)
    /// The newly chosen pictures, else those that the profile has.
    Q_PROPERTY(QString avatarSource READ avatarSource NOTIFY changed)
    Q_PROPERTY(QString backgroundSource READ backgroundSource NOTIFY changed)
    Q_PROPERTY(bool hasNewAvatar READ hasNewAvatar NOTIFY changed)
    Q_PROPERTY(bool hasNewBackground READ hasNewBackground NOTIFY changed)
    Q_PROPERTY(bool allowsPrivateChat MEMBER allowsPrivateChat_ NOTIFY changed)
    Q_PROPERTY(bool allowsSearch MEMBER allowsSearch_ NOTIFY changed)
    Q_PROPERTY(bool showsBackground MEMBER showsBackground_ NOTIFY changed)
    Q_PROPERTY(bool showsFollowing MEMBER showsFollowing_ NOTIFY changed)
    Q_PROPERTY(bool showsFollowers MEMBER showsFollowers_ NOTIFY changed)
    Q_PROPERTY(bool isSaving READ isSaving NOTIFY changed)

public:
    static constexpr int longestSignature = 30;

    ProfileEditPage();

    FormField* username() { return &username_; }
    FormField* signature() { return &signature_; }
    const QStringList& tags() const { return tags_; }
    QString avatarSource() const;
    QString backgroundSource() const;
    bool hasNewAvatar() const { return !avatarFile_.isEmpty(); }
    bool hasNewBackground() const { return !backgroundFile_.isEmpty(); }
    bool isSaving() const { return isSaving_; }

    /// False when the text is to stay in the field, to be changed.
    Q_INVOKABLE bool addTag(const QString& text);
    Q_INVOKABLE void removeTag(const QString& tag);
    Q_INVOKABLE void pickAvatar() { pickImage(true); }
    Q_INVOKABLE void pickBackground() { pickImage(false); }
    Task<> pickImage(bool isAvatar);
    /// Makes the picture ready to be sent, and shows it at once.
    Task<> useImage(QString file, bool isAvatar);
    /// Nothing is sent while a tag that was begun would be lost.
    Q_INVOKABLE void submit(const QString& newTag = {});
    Task<> save();
    /// Emits left() unless something was changed, or a tag begun, that the person wants to keep.
    Q_INVOKABLE void leave(const QString& newTag) { confirmLeaving(newTag); }

signals:
    void changed();
    void saved();
    void left();
    /// The profile has changed since, and the new one cannot be had.
    void outdated();

protected:
    void opened() override;

private:
    void fill();
    /// Somebody has left while it was saving, and comes back.
    Task<> waitForLastSave();
    Task<> confirmLeaving(QString newTag);
    /// What saving sends.
    ProfileSaver::Changes edits() const;
    bool hasEdits() const;

    QVariantMap profile_;
    FormField username_;
    FormField signature_;
    QStringList tags_;
    /// As they are shown, and as they will be sent.
    QString avatarFile_;
    QString backgroundFile_;
    std::optional<MultipartField> newAvatar_;
    std::optional<MultipartField> newBackground_;
    /// As it was filled in.
    ProfileSaver::Changes before_;
    /// The photos that were taken here go with the page.
    PhotoSource photos_{*this};
    bool allowsPrivateChat_ = true;
    bool allowsSearch_ = true;
    bool showsBackground_ = true;
    bool showsFollowing_ = true;
    bool showsFollowers_ = true;
    bool isSaving_ = false;
};
