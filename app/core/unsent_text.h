#pragma once

#include "app/core/notices.h"
#include "app/core/screen.h"

#include <QMetaProperty>

/// Keeps what a person is writing until they have sent it or left its page. Where the page went without them,
/// since the session or the client had ended, it stands there again when they come back, but never in place
/// of what others, or they themselves elsewhere, have saved since. Each user finds only their own, but it lies
/// open on the disk: nothing for keys, passwords and addresses that contain them.
///
///     UnsentText {
///         route: sheet.route
///         place: "announcement/" + sheet.announcement.id
///         isNew: !sheet.announcement.id
///         texts: [editor.title.text, editor.content.text]
///         onFound: texts => {
///             editor.title.text = texts[0]
///             editor.content.text = texts[1]
///         }
///     }
///
/// Where an object holds all of it, `form` takes the place of `texts`, and what is found stands there again by
/// itself: form: editor
class UnsentText : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(Route* route MEMBER route_ REQUIRED)
    /// Where there is nothing, what was written within it is found: "review/new" finds that of
    /// "review/new/湖上的夜晚".
    Q_PROPERTY(QString place MEMBER place_ REQUIRED)
    /// There is no record that others could have changed, and it may begin otherwise the next time.
    Q_PROPERTY(bool isNew MEMBER isNew_)
    /// As they stand on the page.
    Q_PROPERTY(QStringList texts READ texts WRITE setTexts NOTIFY textsChanged)
    /// Its texts, numbers and switches that can be changed and tell of it, and the texts of its fields.
    Q_PROPERTY(QObject* form MEMBER form_)

public:
    ~UnsentText() override;

    const QStringList& texts() const { return texts_; }
    void setTexts(const QStringList& texts);

    /// Says that something newer stays, and whether the rest of what a person had written is back.
    static void tellOfNewer(Notices& notices, bool isRestBack);

signals:
    void textsChanged();
    /// Once the page is filled in: what the person had written there.
    void found(const QStringList& texts);

private:
    void opened() override;
    void find();
    void bringBack(const QStringList& kept);
    void finish();
    void save();
    void followForm();
    Q_INVOKABLE void readForm();

    /// What a person fills in, and whose property it is.
    struct Entry {
        QObject* holder = nullptr;
        QMetaProperty value;
    };

    Route* route_ = nullptr;
    QString place_;
    bool isNew_ = false;
    QStringList texts_;
    QObject* form_ = nullptr;
    std::vector<Entry> entries_;
    /// What stood there before the person wrote anything; none until then.
    std::optional<QStringList> before_;
    QString key_;
    std::optional<Timer> saving_;
};
