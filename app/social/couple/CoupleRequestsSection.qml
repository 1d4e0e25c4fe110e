import QtQuick
import QtQuick.Layouts
import Kivora.Couple
import Kivora.Ui

/// What others have asked the person, each with two answers. It takes no room while nobody has.
ColumnLayout {
    id: section

    required property CoupleRequests requests

    visible: requests.list.length > 0 || requests.errorText !== ""
    spacing: 12

    RowLayout {
        Layout.leftMargin: 16
        Layout.rightMargin: 16

        SectionTitle {
            Layout.fillWidth: true
            title: section.requests.isRestoring ? "恢复申请" : "收到的申请"
            subtitle: section.requests.isRestoring ? "对方想和你恢复情侣关系" : "接受后即刻绑定情侣关系"
        }
        PillBadge {
            visible: section.requests.list.length > 0
            text: section.requests.list.length
            color: Tones.couple
            textColor: "white"
        }
    }
    TextButton {
        visible: section.requests.errorText !== ""
        iconName: "refresh"
        text: "加载失败，点击重试"
        onClicked: section.requests.load()
    }
    Repeater {
        model: section.requests.list

        SurfaceCard {
            id: card

            required property coupleRequest modelData
            readonly property bool isBusy: section.requests.isBusy && section.requests.answered === modelData.id

            Layout.fillWidth: true
            radius: 24

            ColumnLayout {
                spacing: 12

                CouplePersonRow {
                    person: card.modelData.requester
                    title: (person.username || "对方") + (section.requests.isRestoring ? " 想恢复关系" : "")
                }
                Rectangle {
                    Layout.fillWidth: true
                    visible: card.modelData.message !== ""
                    implicitHeight: message.implicitHeight + 24
                    radius: 12
                    color: Qt.alpha(Tones.couple, 0.1)

                    AppText {
                        id: message

                        anchors { fill: parent; margins: 12 }
                        text: card.modelData.message
                        wrapMode: Text.Wrap
                        font.italic: true
                    }
                }
                RowLayout {
                    spacing: 12

                    OutlinedButton {
                        Layout.fillWidth: true
                        Layout.preferredWidth: 1
                        text: "拒绝"
                        enabled: !section.requests.isBusy
                        onClicked: section.requests.answer(card.modelData.id, false)
                    }
                    CoupleButton {
                        Layout.fillWidth: true
                        Layout.preferredWidth: 1
                        text: section.requests.isRestoring ? "同意恢复" : "接受"
                        isBusy: card.isBusy
                        enabled: !section.requests.isBusy || card.isBusy
                        onClicked: section.requests.answer(card.modelData.id, true)
                    }
                }
            }
        }
    }
}
