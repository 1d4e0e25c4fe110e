import QtQuick
import Kivora.Settings
import Kivora.Shell
import Kivora.Ui

/// Home: the three sections, or the tabs of the classic home for who prefers them.
AppPage {
    id: view

    hasBar: false
    isAlwaysDark: (home.item as TabHome)?.isAlwaysDark ?? false
    title: "Kivora"

    HomeShellPage { id: shell }

    Loader {
        id: home

        anchors.fill: parent
        focus: true
        sourceComponent: !shell.isInitialized ? loading : HomeAppearance.homeV2Enabled ? sections : tabs
        onLoaded: item.focus = true
    }
    Component {
        id: loading

        Rectangle {
            gradient: Gradient {
                GradientStop { position: 0; color: Qt.alpha(Theme.primaryContainer, 0.35) }
                GradientStop { position: 1; color: Theme.surface }
            }

            LoadingSpinner {
                anchors.centerIn: parent
                size: 48
                label: AppStrings.text("正在加载配置", "Loading the configuration")
            }
        }
    }
    Component {
        id: sections

        SectionHome {}
    }
    Component {
        id: tabs

        TabHome { page: shell }
    }
}
