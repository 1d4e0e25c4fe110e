/*
 * Serves the routes for registering, signing in, passwords, profiles, invitations and changes of
 * address, all over the table users. Handlers take their fields through emailIn, usernameIn and
 * newPasswordIn, which throw a Refusal on bad input, then check the table and answer in JSON.
 * Where an address has to be proved, one route sends a code for a purpose and a second one uses it
 * with the same purpose. Password work is awaited, and other requests can change the table
 * meanwhile, so what was checked before may no longer hold after it.
 */
#include "service/accounts/accounts.h"

#include "service/accounts/password.h"
#include "service/common/shown_text.h"

#include <QRegularExpression>

namespace {

// The purpose of a mailed code. The route that sends it and the one that uses it must pass the
// same text.
const QString forRegistering = QStringLiteral("register");
const QString forSigningIn = QStringLiteral("login");
const QString forNewPassword = QStringLiteral("reset-password");

// The zero width joiner, which makes one emoji out of two.
constexpr char32_t joiner = 0x200D;
/// After a letter that can also be an emoji.
constexpr char32_t asEmoji = 0xFE0F;
// Draws a key around the letter before it: "1", asEmoji and keyCap make one sign.
constexpr char32_t keyCap = 0x20E3;

/// A code for a new address counts only for the user who asked for it.
QString forChangeBy(const User& user) { return QStringLiteral("change-email of user %1").arg(user.id); }

// A missing field, or one that is not a string, reads as empty and is refused like a malformed
// address. The pattern is anchored, so text around a valid address does not pass.
QString emailIn(const QJsonObject& body, const char* key = "email") {
    static const QRegularExpression pattern(
        QRegularExpression::anchoredPattern("[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\\.[a-zA-Z]{2,}"));
    const QString email = body[QLatin1String(key)].toString().trimmed();
    constexpr int longest = 254;
    // The length comes first, so the pattern never runs over a longer text.
    if (email.size() > longest || !pattern.match(email).hasMatch())
        throw Refusal(400, QStringLiteral("邮箱格式不正确"));
    return email;
}

// Not trimmed, as spaces can belong to a password. The size counts UTF-16 units, so an emoji
// beyond 0xFFFF counts as two.
QString newPasswordIn(const QJsonObject& body, const char* key) {
    const QString password = body[QLatin1String(key)].toString();
    if (password.size() < 6)
        throw Refusal(400, QStringLiteral("密码长度至少6位"));
    return password;
}

// Three tests, because Unicode puts the skin colours among the modifiers and asEmoji among the
// marks, not among the symbols.
bool isPartOfEmoji(char32_t letter) {
    const bool isSkinColour = letter >= 0x1F3FB && letter <= 0x1F3FF;
    return QChar::category(letter) == QChar::Symbol_Other || isSkinColour || letter == asEmoji;
}

/// Letters that nobody sees make a name that looks like another's. Some of them belong to an emoji.
bool isInvisible(const QList<uint>& name, qsizetype place) {
    // Unicode files these as letters, marks or symbols, so the test by category below would let
    // them through.
    static const QList<uint> blanks{0x034F, 0x115F, 0x1160, 0x17B4, 0x17B5, 0x2800, 0x3164, 0xFFA0};
    const char32_t letter = name[place];
    // Outside the list value() gives 0, which is no part of an emoji, so the first and last places
    // need no test of their own.
    const bool isAfterEmoji = isPartOfEmoji(name.value(place - 1));
    // Allowed after an emoji or before keyCap: "1", asEmoji, keyCap passes, while "a" followed by
    // asEmoji alone is refused.
    if (letter == asEmoji)
        return !isAfterEmoji && name.value(place + 1) != keyCap;
    // Needs an emoji on both sides: 0x1F469, joiner, 0x1F4BB passes, "a", joiner, "b" does not. It
    // has to be decided here, because its category is Other_Format, which is refused below.
    if (letter == joiner)
        return !isAfterEmoji || !isPartOfEmoji(name.value(place + 1));
    const QChar::Category category = QChar::category(letter);
    // The last two ranges are the other variation selectors, which change a letter's look or
    // nothing at all.
    return category == QChar::Other_Format || category == QChar::Other_Control || blanks.contains(letter) ||
           (letter >= 0xFE00 && letter < asEmoji) || (letter >= 0xE0100 && letter <= 0xE01EF);
}

bool hasInvisible(const QString& text) {
    // As UTF-32, so that an emoji is one place and its neighbours are whole letters, not halves.
    const QList<uint> name = text.toUcs4();
    for (qsizetype place = 0; place < name.size(); ++place)
        if (isInvisible(name, place))
            return true;
    return false;
}

// Blanks around the name are cut off before the checks, so only those within it are refused. The
// limit of 32 counts UTF-16 units.
QString usernameIn(const QJsonObject& body) {
    static const QRegularExpression space("\\s");
    const QString name = body["username"].toString().trimmed();
    if (name.isEmpty())
        throw Refusal(400, QStringLiteral("用户名不能为空"));
    if (name.contains(space))
        throw Refusal(400, QStringLiteral("用户名不能包含空格"));
    if (name.contains('@')) // else one could take a name that is another user's address
        throw Refusal(400, QStringLiteral("用户名不能包含@"));
    if (name.size() > 32)
        throw Refusal(400, QStringLiteral("用户名不能超过32个字符"));
    if (hasInvisible(name))
        throw Refusal(400, QStringLiteral("用户名不能包含不可见字符"));
    return name;
}

QJsonObject message(const QString& text) { return {{"message", text}}; }

// A column without a value becomes null in the JSON, not an empty text.
QJsonValue textOrNull(const QVariant& value) { return value.isNull() ? QJsonValue() : value.toString(); }

} // namespace

Accounts::Accounts(HttpServer& server, Database& database, Sessions& sessions, MailedCodes& codes)
    : database_(database)
    , sessions_(sessions)
    , codes_(codes) {
    // With NOCASE, SQLite ignores the case of ASCII letters both for UNIQUE and in each comparison
    // with these columns: "Li" and "li" are one user. The queries below rely on it.
    database_.table("users",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT", "username TEXT NOT NULL UNIQUE COLLATE NOCASE",
                     "email TEXT NOT NULL UNIQUE COLLATE NOCASE", "password_hash TEXT NOT NULL",
                     "is_admin INTEGER NOT NULL DEFAULT 0", "avatar_url TEXT", "background_url TEXT",
                     "created_at TEXT", "promotion_code TEXT", "invited_by INTEGER",
                     "is_active INTEGER NOT NULL DEFAULT 1"});
    server.route("POST", "/send-verify-code", this, &Accounts::sendRegisterCode);
    server.route("POST", "/register", this, &Accounts::registerUser);
    server.route("POST", "/token", this, &Accounts::signIn);
    server.route("POST", "/login-with-code-request", this, &Accounts::sendLoginCode);
    server.route("POST", "/login-with-code", this, &Accounts::signInWithCode);
    server.route("POST", "/reset-password-request", this, &Accounts::sendResetCode);
    server.route("POST", "/reset-password", this, &Accounts::resetPassword);
    server.route("POST", "/auth/refresh", this, &Accounts::refresh);
    server.route("POST", "/auth/logout", this, &Accounts::signOut);
    server.route("GET", "/users/me", this, &Accounts::me);
    server.route("PUT", "/users/me/profile", this, &Accounts::changeProfile);
    server.route("GET", "/api/promotion/info", this, &Accounts::invitations);
    server.route("POST", "/users/me/email/change-request", this, &Accounts::sendEmailChangeCode);
    server.route("POST", "/users/me/email/change", this, &Accounts::changeEmail);
}

// Checks nothing itself; callers have to refuse taken names first, with the UNIQUE columns as the
// last barrier. The promotion code is four random bytes as eight hex digits in capitals, the form
// inviterIn compares with.
qint64 Accounts::add(const QString& username, const QString& email, const QByteArray& passwordHash,
                     const QVariant& invitedBy) {
    return database_.run(
        "INSERT INTO users (username, email, password_hash, invited_by, promotion_code, created_at) "
        "VALUES (?, ?, ?, ?, upper(hex(randomblob(4))), ?)",
        {username, email, passwordHash, invitedBy, timeText()});
}

// Both fields have to be present, since a missing one differs from the stored value and is then
// refused as invalid. The single UPDATE comes after all checks, so a refused address does not
// leave a changed name behind.
void Accounts::rename(qint64 userId, const QJsonObject& names) {
    const QVariantMap before = database_.row("SELECT username, email FROM users WHERE id = ?", {userId});
    QString username = before["username"].toString();
    QString email = before["email"].toString();
    // Going from "li" to "Li" is no new name. refuseTaken would find the user's own row and refuse
    // it.
    const auto isOther = [](const QString& name, const QString& old) {
        return name.compare(old, Qt::CaseInsensitive) != 0;
    };
    // What stays as it is was good enough once, and is nobody else's.
    if (names["username"] != username) {
        const QString name = usernameIn(names);
        if (isOther(name, username))
            refuseTaken(name, {});
        username = name;
    }
    if (names["email"] != email) {
        const QString address = emailIn(names);
        if (isOther(address, email))
            refuseTaken({}, address);
        email = address;
    }
    database_.run("UPDATE users SET username = ?, email = ? WHERE id = ?", {username, email, userId});
}

// Takes the finished hash, not the password. Closing the sessions afterwards makes a new password
// count on every device.
void Accounts::setPassword(qint64 userId, const QByteArray& passwordHash) {
    database_.run("UPDATE users SET password_hash = ? WHERE id = ?", {passwordHash, userId});
    sessions_.closeAll(userId);
}

void Accounts::setActive(qint64 userId, bool isActive) {
    database_.run("UPDATE users SET is_active = ? WHERE id = ?", {isActive, userId});
    // Only switching off closes sessions; a user who is switched on again has to sign in anew.
    if (!isActive)
        sessions_.closeAll(userId);
}

// The "/" makes the origin match to its end, so one with port 80 does not also change one with
// port 8080. A picture that is null stays null.
void Accounts::movePictures(const QString& oldOrigin, const QString& newOrigin) {
    const QString from = oldOrigin + '/';
    const QString to = newOrigin + '/';
    database_.run("UPDATE users SET avatar_url = replace(avatar_url, ?, ?), "
                  "background_url = replace(background_url, ?, ?)",
                  {from, to, from, to});
}

// Asked for the code and again at registering, because registration can be closed between the two.
void Accounts::refuseWhileClosed() const {
    if (!isOpenToNewcomers())
        throw Refusal(403, QStringLiteral("暂未开放注册"));
}

Reply Accounts::sendRegisterCode(Request request) {
    refuseWhileClosed();
    const QString email = emailIn(request.json());
    // Before the code is sent, so that a registered address gets no mail for registering.
    refuseTaken({}, email);
    codes_.send(email, forRegistering);
    return message(QStringLiteral("验证码已发送"));
}

Task<Reply> Accounts::registerUser(Request request) {
    refuseWhileClosed();
    const QJsonObject body = request.json();
    const QString username = usernameIn(body);
    const QString email = emailIn(body);
    const QString password = newPasswordIn(body, "password");
    refuseTaken(username, email);
    const QVariant inviter = inviterIn(body);
    // Last of the checks, so a bad name, password or invitation is refused before the code is
    // touched. The result is not looked at: a wrong code has to end the handler by throwing.
    codes_.use(email, forRegistering, body["verification_code"].toString());

    const QByteArray hash = co_await hashPassword(password);
    // Nothing may be awaited between this check and add, or the same gap would open again.
    refuseTaken(username, email); // somebody else may have been quicker meanwhile
    add(username, email, hash, inviter);
    co_return message(QStringLiteral("注册成功"));
}

// One field takes a username or an address. As usernameIn lets no "@" into a name, the two cannot
// be confused.
Task<Reply> Accounts::signIn(Request request) {
    const auto form = request.form();
    const QString name = form["username"].trimmed();
    const QString password = form["password"];
    const QVariantMap user =
        database_.row("SELECT id, password_hash FROM users WHERE username = ? OR email = ?", {name, name});
    const QByteArray hash = user["password_hash"].toByteArray();
    // An unknown name gives id 0 and an empty hash and still goes through here. It ends in the
    // same refusal as a wrong password, so the answer does not tell which of the two was wrong.
    const bool fits = co_await isPassword(user["id"].toLongLong(), hash, password);
    if (user.isEmpty() || !fits)
        throw Refusal(400, QStringLiteral("用户名或密码错误"));
    co_return sessions_.open(user["id"].toLongLong(), request);
}

// The hash and the password come by value, as the coroutine uses them after it has waited.
Task<bool> Accounts::isPassword(qint64 userId, QByteArray hash, QString password) {
    // Id 0 means no user, as SQLite counts from 1. It is left out of the counting, or all unknown
    // names would share one count.
    if (userId == 0)
        co_return co_await passwordFits(hash, password);
    // signIn and sendEmailChangeCode both come here, so wrong passwords at either add to one count
    // for the user. A right one clears it.
    wrongPasswords_.refuseTooMany(userId);
    // Before the answer is known, or many could be tried at once.
    wrongPasswords_.count(userId);
    const bool fits = co_await passwordFits(hash, password);
    if (fits)
        wrongPasswords_.forget(userId);
    co_return fits;
}

Reply Accounts::sendLoginCode(Request request) {
    const QString email = emailIn(request.json());
    // Called only for its refusal of an unknown address.
    userWithEmail(email);
    codes_.send(email, forSigningIn);
    return message(QStringLiteral("验证码已发送"));
}

Reply Accounts::signInWithCode(Request request) {
    const QJsonObject body = request.json();
    const QString email = emailIn(body);
    const QVariantMap user = userWithEmail(email);
    // Stands in for the password, so it has to come before the session is opened and must throw
    // when the code is wrong.
    codes_.use(email, forSigningIn, body["verification_code"].toString());
    return sessions_.open(user["id"].toLongLong(), request);
}

Reply Accounts::sendResetCode(Request request) {
    const QString email = emailIn(request.json());
    userWithEmail(email);
    codes_.send(email, forNewPassword);
    return message(QStringLiteral("验证码已发送"));
}

// The new password is checked before the code is used, so one that is too short does not cost the
// code. The user is looked up before the wait, and the id found then is the one that setPassword
// changes.
Task<Reply> Accounts::resetPassword(Request request) {
    const QJsonObject body = request.json();
    const QString email = emailIn(body);
    const QString password = newPasswordIn(body, "new_password");
    const QVariantMap user = userWithEmail(email);
    codes_.use(email, forNewPassword, body["verification_code"].toString());

    const QByteArray hash = co_await hashPassword(password);
    setPassword(user["id"].toLongLong(), hash);
    co_return message(QStringLiteral("密码重置成功"));
}

// The refresh token in the body names the session; no access token is asked for, here or in
// signOut.
Reply Accounts::refresh(Request request) {
    return sessions_.refresh(request.json()["refresh_token"].toString());
}

Reply Accounts::signOut(Request request) {
    sessions_.close(request.json()["refresh_token"].toString());
    return message(QStringLiteral("已退出登录"));
}

Reply Accounts::me(Request request) {
    const User user = sessions_.user(request);
    // The session's User supplies the name and address; this row is read for the pictures.
    const QVariantMap row = database_.row("SELECT * FROM users WHERE id = ?", {user.id});
    return QJsonObject{{"id", user.id},
                       {"username", user.username},
                       {"email", user.email},
                       {"is_admin", user.isAdmin},
                       {"avatar_url", textOrNull(row["avatar_url"])},
                       {"background_url", textOrNull(row["background_url"])}};
}

// The body must hold the username even when only a picture changes, as a missing one is refused as
// empty. Pictures are optional: a field that is not a string leaves its column as it is.
Reply Accounts::changeProfile(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    // What stays as it is was good enough once.
    const QString name = body["username"] == user.username ? user.username : usernameIn(body);
    // A change of case alone is let through, because refuseTaken would find the user's own row.
    if (name.compare(user.username, Qt::CaseInsensitive) != 0)
        refuseTaken(name, {});
    database_.run("UPDATE users SET username = ? WHERE id = ?", {name, user.id});
    // A column's name cannot be a bound parameter, so it is joined into the text. It comes from
    // this fixed list and not from the request; the values are bound.
    for (const QString column : {"avatar_url", "background_url"})
        if (body[column].isString())
            database_.run("UPDATE users SET " + column + " = ? WHERE id = ?",
                          {webAddressIn(body[column].toString()), user.id});
    // Read again, so that the answer holds what is stored, also for a picture that the request
    // left out.
    const QVariantMap row = database_.row("SELECT * FROM users WHERE id = ?", {user.id});
    return QJsonObject{{"username", name},
                       {"avatar_url", textOrNull(row["avatar_url"])},
                       {"background_url", textOrNull(row["background_url"])}};
}

Reply Accounts::invitations(Request request) {
    const User user = sessions_.user(request);
    QJsonArray invited;
    for (const QVariantMap& row : database_.rows(
             "SELECT username, created_at FROM users WHERE invited_by = ? ORDER BY id DESC", {user.id}))
        invited.append(QJsonObject{{"username", row["username"].toString()},
                                   {"register_time", row["created_at"].toString().left(10)}});
    QJsonArray leaders;
    // The table is joined with itself: each guest row counts for the host who invited it. With
    // three guests of user 5 and one of user 7, the list is 5 with 3, then 7 with 1. Hosts without
    // guests do not appear, and equal numbers stand in the order of id.
    for (const QVariantMap& row : database_.rows(
             "SELECT host.username, count(*) AS number FROM users AS guest JOIN users AS host "
             "ON host.id = guest.invited_by GROUP BY host.id ORDER BY number DESC, host.id LIMIT 20"))
        leaders.append(
            QJsonObject{{"username", row["username"].toString()}, {"invite_count", row["number"].toInt()}});
    const QVariantMap own = database_.row("SELECT promotion_code FROM users WHERE id = ?", {user.id});
    return QJsonObject{{"promotion_code", textOrNull(own["promotion_code"])},
                       {"invited_users", invited},
                       {"leaderboard", leaders}};
}

// First of two steps to a new address. The password is asked for although the session is open, and
// it is checked before anything is said about the new address. The code goes to the new address,
// which proves that the user can read mail there.
Task<Reply> Accounts::sendEmailChangeCode(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    const QString email = emailIn(body, "new_email");
    const QString password = body["password"].toString();
    const QByteArray hash =
        database_.row("SELECT password_hash FROM users WHERE id = ?", {user.id})["password_hash"]
            .toByteArray();
    // 400, not 401: the session is fine, and the client would renew it for nothing.
    const bool fits = co_await isPassword(user.id, hash, password);
    if (!fits)
        throw Refusal(400, QStringLiteral("密码错误"));
    // Before refuseTaken, which would find the user's own row and call the address taken.
    if (email.compare(user.email, Qt::CaseInsensitive) == 0)
        throw Refusal(400, QStringLiteral("新邮箱与当前邮箱相同"));
    refuseTaken({}, email);
    codes_.send(email, forChangeBy(user));
    co_return message(QStringLiteral("验证码已发送"));
}

// Second step. The purpose holds the user's id, so it has to be the user who asked for the code.
// The address is checked again, because somebody may have registered it since the code was sent.
Reply Accounts::changeEmail(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    const QString email = emailIn(body, "new_email");
    refuseTaken({}, email);
    codes_.use(email, forChangeBy(user), body["verification_code"].toString());
    database_.run("UPDATE users SET email = ? WHERE id = ?", {email, user.id});
    return QJsonObject{{"email", email}, {"access_token", sessions_.accessToken(user)}};
}

// Throws when there is no such user, so callers can read the id without a check.
QVariantMap Accounts::userWithEmail(const QString& email) const {
    const QVariantMap user = database_.row("SELECT id FROM users WHERE email = ?", {email});
    if (user.isEmpty())
        throw Refusal(404, QStringLiteral("该邮箱未注册"));
    return user;
}

// No code gives a null, stored as no inviter, while a wrong code stops the registration instead of
// being ignored. The code is put in capitals because its column, unlike the names, compares by
// case.
QVariant Accounts::inviterIn(const QJsonObject& body) const {
    const QString code = body["invite_code"].toString().trimmed().toUpper();
    if (code.isEmpty())
        return {};
    const QVariantMap inviter = database_.row("SELECT id FROM users WHERE promotion_code = ?", {code});
    if (inviter.isEmpty())
        throw Refusal(400, QStringLiteral("邀请码无效"));
    return inviter["id"];
}

// Callers pass an empty text for the part they do not want checked; usernameIn and emailIn let no
// empty one through. The address is looked at first, so it alone is reported when both are taken.
// The answer reserves nothing and is valid only until the next wait.
void Accounts::refuseTaken(const QString& username, const QString& email) const {
    if (!database_.row("SELECT id FROM users WHERE email = ?", {email}).isEmpty())
        throw Refusal(400, QStringLiteral("该邮箱已被注册"));
    if (!database_.row("SELECT id FROM users WHERE username = ?", {username}).isEmpty())
        throw Refusal(400, QStringLiteral("用户名已被使用"));
}
