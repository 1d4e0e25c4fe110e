import Kivora.AdminAnnouncements
import Kivora.Ui

/// What kind of announcement it is.
AdminTagChip {
    required property string type

    iconName: type === "feature" ? "new_releases" : type === "update" ? "system_update" : "campaign"
    label: type === "feature" ? "新功能" : type === "update" ? "更新" : "通知"
    tone: type === "feature" ? AdminTagChip.New : type === "update" ? AdminTagChip.Update : AdminTagChip.Notice
}
