import QtQuick
import QtQuick.Layouts
import Kivora.Couple
import Kivora.Ui

/// The other one, with the address that tells who it is.
RowLayout {
    id: row

    required property couplePerson person
    required property string title

    spacing: 12

    Avatar {
        size: 44
        name: row.person.username
        source: row.person.avatarUrl
    }
    TileText {
        title: row.title
        titleSize: 15
        subtitle: row.person.email
    }
}
