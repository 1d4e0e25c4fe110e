import Kivora.Me
import Kivora.Ui

/// Whether there is still something to do today, at the end of a row. Nothing until it is known.
PillBadge {
    visible: CheckIn.isDone !== undefined
    text: CheckIn.isDone ? AppStrings.text("已签到", "Checked In") : AppStrings.text("去签到", "Go Check In")
    color: CheckIn.isDone ? Theme.surfaceContainerHighest : Theme.primaryContainer
    textColor: CheckIn.isDone ? Theme.onSurfaceVariant : Theme.onPrimaryContainer
}
