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
}
