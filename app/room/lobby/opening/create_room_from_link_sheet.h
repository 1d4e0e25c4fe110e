#pragma once

#include "app/core/screen.h"

/// Makes a room of a name and a link. Owned by its view.
class CreateRoomFromLinkSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString name MEMBER name_ NOTIFY changed)
    Q_PROPERTY(QString link MEMBER link_ NOTIFY changed)
    /// A page of a video site or the like, where the client can look for the video first.
    Q_PROPERTY(bool needsParsing READ needsParsing NOTIFY changed)
    /// What to expect of a link that is neither a video nor such a page.
    Q_PROPERTY(QString linkNote READ linkNote NOTIFY changed)
    Q_PROPERTY(bool isPublic MEMBER isPublic_ NOTIFY changed)
    Q_PROPERTY(bool isPublicAllowed READ isPublicAllowed CONSTANT)

public:
    bool needsParsing() const;
    QString linkNote() const;
    bool isPublicAllowed() const;

    /// The link that is in the copied text, or the text itself.
    Q_INVOKABLE void paste();
    Q_INVOKABLE void setPublic(bool isPublic) { choosePublic(isPublic); }
    Q_INVOKABLE void parseLink();
    /// Says what is missing; with everything there it asks to be closed and makes the room.
    Q_INVOKABLE void submit();

signals:
    void changed();
    void closeRequested();
    void nameMissing();
    void linkMissing();

private:
    bool isDirectLink() const;
    Task<> choosePublic(bool isPublic);

    QString name_;
    QString link_;
    bool isPublic_ = false;
};
