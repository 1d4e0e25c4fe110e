pragma Singleton
import QtQuick
import Kivora.Core
import Kivora.Settings

/// Texts that exist in both languages: AppStrings.text("设置", "Settings") follows the language at once.
QtObject {
    readonly property bool isChinese: LocaleNotifier.isChinese

    function text(chinese: string, english: string): string {
        return isChinese ? chinese : english
    }
    /// The kit's own words beside a text that may exist in Chinese only: then they are Chinese, too. What it quotes,
    /// such as the name of a room, says nothing of its language.
    function textBeside(neighbour: string, chinese: string, english: string): string {
        return /[\u4e00-\u9fff]/.test(neighbour.replace(/“.*?”|".*?"/g, "")) ? chinese : text(chinese, english)
    }
}
