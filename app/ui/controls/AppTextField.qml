import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A line of text to fill in:
///
///     AppTextField { label: "房间名称"; helperText: "最多 20 个字"; errorText: page.nameError }
///
/// `placeholderText` is the hint in an empty field. `isPassword` hides the text behind a button that shows
/// it, unless `canReveal` is off; `hasClearButton` adds one that empties the field; `hasCounter` counts up
/// to `maximumLength`.
///
/// Enter goes on to `nextField`; the last one leaves it to the form.
///
/// A field for an address or a code says with `characters` what it is made of. Input methods keep away from it then,
/// which would make words of it: AppTextField { label: "服务器地址"; characters: Qt.ImhUrlCharactersOnly }
T.TextField {
    id: root

    property string label
    property string helperText
    property string errorText
    property string leadingIcon
    property bool isPassword: false
    property bool canReveal: true
    /// What the button shows and hides.
    property string secretName: AppStrings.text("密码", "password")
    /// A line around the field in place of a tone within.
    property bool hasOutline: false
    property bool hasClearButton: false
    property bool hasCounter: false
    /// One of Qt's input method hints, such as Qt.ImhLatinOnly for a code; none where people write words.
    property int characters: isNumber ? Qt.ImhDigitsOnly : Qt.ImhNone
    /// Only digits can be typed.
    property bool isNumber: false
    property Item nextField: null
    /// In place of Qt's own: see SingleLine.
    property int maximumLength: 32767

    property bool isRevealed: false
    readonly property bool isHidden: isPassword && !isRevealed && text !== ""
    readonly property bool isRaised: activeFocus || text !== "" || preeditText !== ""

    implicitWidth: 280
    implicitHeight: (label !== "" ? 56 : 48) + note.implicitHeight
    leftPadding: leadingIcon !== "" ? 48 : 16
    rightPadding: buttons.width > 0 ? buttons.width + 8 : 16
    topPadding: label !== "" ? 22 : 0
    bottomPadding: note.implicitHeight + (label !== "" ? 4 : 0)
    bottomInset: note.implicitHeight
    verticalAlignment: TextInput.AlignVCenter
    font: isHidden ? Theme.bodySmall : Theme.bodyLarge
    color: enabled ? Theme.textColor : Qt.alpha(Theme.onSurface, 0.38)
    selectionColor: Theme.primary
    selectedTextColor: Theme.onPrimary
    selectByMouse: true
    hoverEnabled: true
    echoMode: isPassword && !isRevealed ? TextInput.Password : TextInput.Normal
    // Hidden also while it is shown: what an input method makes of a password is another one.
    inputMethodHints: FieldText.hintsFor(isPassword ? Qt.ImhSensitiveData : characters)
    validator: SingleLine {
        maximumLength: root.maximumLength
        isPassword: root.isPassword
        isNumber: root.isNumber
    }
    Keys.forwardTo: nextField ? [goingOn] : []
    Accessible.name: label !== "" ? label : placeholderText
    Accessible.description: errorText !== "" ? errorText : helperText

    background: FieldBackground {
        label: root.label
        hasFocus: root.activeFocus
        isHovered: root.hovered
        hasError: root.errorText !== ""
        hasOutline: root.hasOutline
        isRaised: root.isRaised
        textX: root.leftPadding
        enabled: root.enabled
    }

    Icon {
        x: 14
        y: (root.height - root.bottomInset - height) / 2
        visible: root.leadingIcon !== ""
        name: root.leadingIcon
        size: 22
        color: root.enabled ? Theme.onSurfaceVariant : Qt.alpha(Theme.onSurface, 0.38)
    }

    AppText {
        x: root.leftPadding
        y: root.topPadding
        width: root.width - x - root.rightPadding
        height: root.height - root.topPadding - root.bottomPadding
        horizontalAlignment: root.horizontalAlignment
        verticalAlignment: Text.AlignVCenter
        visible: root.text === "" && root.preeditText === "" && (root.label === "" || root.activeFocus)
        text: root.placeholderText
        font: root.font
        color: Theme.onSurfaceVariant
        opacity: root.enabled ? 0.8 : 0.4
        Accessible.ignored: true
    }

    Row {
        id: buttons
        anchors { right: parent.right; rightMargin: width > 0 ? 6 : 0 }
        y: (root.height - root.bottomInset - height) / 2

        Loader {
            active: root.hasClearButton && root.text !== "" && root.enabled && !root.readOnly
            sourceComponent: IconButton {
                size: 36
                iconSize: 20
                iconName: "cancel"
                text: AppStrings.text("清空", "Clear")
                focusPolicy: Qt.NoFocus
                onClicked: {
                    root.clear();
                    root.textEdited();
                    root.forceActiveFocus();
                }
            }
        }
        Loader {
            active: root.isPassword && root.canReveal
            sourceComponent: IconButton {
                size: 36
                iconSize: 20
                checkable: true
                // A click leaves the keyboard in the field, where Enter goes on.
                focusPolicy: Qt.TabFocus
                isOutlined: false
                contentColor: Theme.onSurfaceVariant
                iconName: checked ? "visibility_off" : "visibility"
                text: checked ? AppStrings.text("隐藏", "Hide ") + root.secretName
                              : AppStrings.text("显示", "Show ") + root.secretName
                onCheckedChanged: root.isRevealed = checked
            }
        }
    }

    Item {
        id: goingOn

        function goOn(): void { root.nextField.forceActiveFocus(Qt.TabFocusReason) }

        Keys.onReturnPressed: goOn()
        Keys.onEnterPressed: goOn()
    }
    FieldNote {
        id: note
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        helperText: root.helperText
        errorText: root.errorText
        length: root.length
        maximumLength: root.hasCounter ? root.maximumLength : 0
    }

    EditMenu { editor: root }
}
