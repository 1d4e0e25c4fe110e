/*
 * Holds the edits of one's own profile between fill(), which copies the profile into the fields,
 * and save(), which hands a snapshot of them to ProfileSaver. fill() also keeps a snapshot in
 * before_, and leaving asks first when the present one differs from it. isSaving_ blocks a further
 * save, both while this page saves and while the save of an earlier page still runs; in that case
 * the profile is loaded anew before editing goes on.
 */
#include "app/social/people/profile_edit_page.h"

#include "app/core/notices.h"
#include "app/social/social_request.h"
#include "app/ui/media/picture_upload.h"

#include <QUrl>

namespace {

constexpr int mostTags = 5;
constexpr int longestTag = 20;

TextPair problemOfName(const QString& name) {
    return name.trimmed().isEmpty() ? TextPair{"请输入用户名", "Please enter a user name"} : TextPair();
}

// Measures the untrimmed text in UTF-16 units: 30 pass, 31 do not, and an emoji such as 😀 counts
// as two.
TextPair problemOfSignature(const QString& signature) {
    return signature.size() > ProfileEditPage::longestSignature
               ? TextPair{"个性签名不能超过30个字符", "At most 30 characters"}
               : TextPair();
}

QString firstOf(const QString& text, const QString& other) { return text.isEmpty() ? other : text; }

} // namespace

ProfileEditPage::ProfileEditPage()
    : username_(problemOfName)
    , signature_(problemOfSignature) {}

void ProfileEditPage::opened() {
    // The profile that came with the page is shown even while an earlier save runs;
    // waitForLastSave() fills the fields again afterwards.
    fill();
    if (app<ProfileSaver>().isSaving())
        waitForLastSave();
}

Task<> ProfileEditPage::waitForLastSave() {
    isSaving_ = true;
    emit changed();
    // The signal comes after a failed save too, and a part may have been saved by then, so the
    // profile is asked for anew instead of being assumed.
    co_await nextSignal(&app<ProfileSaver>(), &ProfileSaver::finished);
    auto& session = app<AuthSession>();
    try {
        const QString path = QStringLiteral("/api/social/users/%1/profile").arg(session.userId());
        const HttpReply reply = co_await askAboutPeople(session, path);
        if (reply.status != 200)
            throw Failure(QString::number(reply.status));
        profile_ = jsonToVariant(profileIn(reply)).toMap();
    } catch (const Failure&) {
        // What is shown here would undo what was saved.
        app<Notices>().showErrorToast(QStringLiteral("加载个人资料失败"));
        emit outdated();
        // isSaving_ stays true here, so save() does nothing on this page from now on.
        co_return;
    }
    isSaving_ = false;
    fill();
}

void ProfileEditPage::fill() {
    const Json profile = variantToJson(profile_);
    const Json& settings = objectAt(profile, "config");
    // The session's name goes before the one in profile_, which may be older than the last save.
    username_.setText(firstOf(app<AuthSession>().username(), textAt(profile, "username")));
    signature_.setText(textAt(settings, "signature"));
    tags_ = textsAt(settings, "tags");
    allowsPrivateChat_ = flagAt(settings, "allow_private_chat", true);
    allowsSearch_ = flagAt(settings, "allow_search", true);
    showsBackground_ = flagAt(settings, "show_background", true);
    showsFollowing_ = flagAt(settings, "show_following_list", true);
    showsFollowers_ = flagAt(settings, "show_followers_list", true);
    // Taken from the filled fields and not from profile_, so that trimming and default values do
    // not count as edits.
    before_ = edits();
    emit changed();
}

QString ProfileEditPage::avatarSource() const {
    return avatarFile_.isEmpty() ? firstOf(app<AuthSession>().avatarUrl(), profile_["avatar_url"].toString())
                                 : QUrl::fromLocalFile(avatarFile_).toString();
}

QString ProfileEditPage::backgroundSource() const {
    return backgroundFile_.isEmpty()
               ? firstOf(app<AuthSession>().backgroundUrl(), profile_["background_url"].toString())
               : QUrl::fromLocalFile(backgroundFile_).toString();
}

bool ProfileEditPage::addTag(const QString& text) {
    const QString tag = text.trimmed();
    // Blank text and duplicates are refused without a notice.
    if (tag.isEmpty() || tags_.contains(tag))
        return false;
    // A full list is reported before a long tag: with five tags set, a text of 21 characters gives
    // the message about the number.
    const bool isFull = tags_.size() >= mostTags;
    if (isFull || tag.size() > longestTag) {
        app<Notices>().showSnackBar(isFull ? QStringLiteral("最多只能设置5个标签")
                                           : QStringLiteral("标签长度不能超过20个字符"));
        return false;
    }
    tags_.append(tag);
    emit changed();
    return true;
}

void ProfileEditPage::removeTag(const QString& tag) {
    if (tags_.removeAll(tag) > 0)
        emit changed();
}

Task<> ProfileEditPage::pickImage(bool isAvatar) {
    const QString title = isAvatar ? QStringLiteral("选择头像") : QStringLiteral("选择背景图");
    Task<std::optional<QString>> picking = photos_.choose(title);
    if (const std::optional<QString> file = co_await picking)
        useImage(*file, isAvatar);
}

Task<> ProfileEditPage::useImage(QString file, bool isAvatar) {
    try {
        const QSize most = isAvatar ? QSize(300, 300) : QSize(1200, 800);
        // The members change only once the picture is ready, so a failure keeps the earlier
        // choice, and the file shown always belongs to the picture that will be sent.
        MultipartField picture = co_await pictureToSend(file, most);
        (isAvatar ? newAvatar_ : newBackground_) = std::move(picture);
        (isAvatar ? avatarFile_ : backgroundFile_) = file;
        emit changed();
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(QStringLiteral("选择图片失败: ") + failure.message());
    }
}

ProfileSaver::Changes ProfileEditPage::edits() const {
    return {.username = username_.text().trimmed(),
            .avatar = newAvatar_,
            .background = newBackground_,
            .settings = {{"signature", signature_.text().trimmed()},
                         {"tags", tags_},
                         {"allow_private_chat", allowsPrivateChat_},
                         {"allow_search", allowsSearch_},
                         {"show_background", showsBackground_},
                         {"show_following_list", showsFollowing_},
                         {"show_followers_list", showsFollowers_}}};
}

bool ProfileEditPage::hasEdits() const {
    const ProfileSaver::Changes now = edits();
    // A chosen picture counts as an edit without a comparison. The settings are compared by value,
    // and tags in their order: removing "a" from "a", "b" and adding it again gives "b", "a",
    // which is an edit.
    return now.avatar || now.background || now.username != before_.username ||
           now.settings != before_.settings;
}

void ProfileEditPage::submit(const QString& newTag) {
    const QString tag = newTag.trimmed();
    // Text that addTag() has just taken is in tags_, so the save goes on; a tag that was refused
    // or never added stops it here.
    if (tag.isEmpty() || tags_.contains(tag))
        save();
}

Task<> ProfileEditPage::save() {
    if (isSaving_ || !FormField::checkAll({&username_, &signature_}))
        co_return;
    // Set before the first wait, so a second press finds it and sends nothing.
    isSaving_ = true;
    emit changed();
    try {
        Task<> saving = app<ProfileSaver>().save(edits());
        co_await saving;
        app<Notices>().showSuccessToast(QStringLiteral("设置保存成功"));
        emit saved();
        // After a success isSaving_ stays true, so this page sends nothing more and leaving it
        // asks nothing.
        co_return;
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("保存失败: ") + failure.message());
    }
    isSaving_ = false;
    emit changed();
}

Task<> ProfileEditPage::confirmLeaving(QString newTag) {
    // What is being saved goes on without the page.
    const bool wouldLose = !isSaving_ && (hasEdits() || !newTag.trimmed().isEmpty());
    if (wouldLose && !co_await app<Notices>().confirmDiscarding(QStringLiteral("修改的资料还没有保存。")))
        co_return;
    emit left();
}
