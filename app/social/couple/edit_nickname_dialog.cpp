/*
 * Sends the trimmed nickname, even an empty one, and emits saved() after tell() has brought an
 * answer; otherwise the dialog gets no signal.
 */
#include "app/social/couple/edit_nickname_dialog.h"

Task<> EditNicknameDialog::save(QString nickname) {
    Change change{.method = "PUT",
                  .path = "/api/social/couple/info",
                  .body = {{"nickname", nickname.trimmed()}},
                  .done = QStringLiteral("更新成功"),
                  .problem = QStringLiteral("更新失败")};
    const Task<std::optional<Json>> telling = tell(std::move(change));
    if ((co_await telling).has_value())
        emit saved();
}
