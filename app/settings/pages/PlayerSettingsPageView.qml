import QtQuick
import Kivora.Core
import Kivora.Settings
import Kivora.SettingsPages
import Kivora.Ui

AppPage {
    title: "播放器高级设置"

    PlayerSettingsPage { id: page }

    ScrollingBody {
        sideMargin: 20

        SettingsGroup {
            width: parent.width
            title: "解码"

            SegmentedList {
                width: parent.width
                SwitchTile {
                    iconName: "developer_board"
                    title: "硬件解码"
                    subtitle: isOn ? "当前：硬件解码（性能更好）" : "当前：软件解码（兼容性更好）"
                    isOn: PlayerSettingsProvider.useHardwareAcceleration
                    onSwitched: value => {
                        PlayerSettingsProvider.setHardwareAcceleration(value)
                        page.tell(value ? "已启用硬件解码" : "已启用软件解码")
                    }
                }
                ActionTile {
                    iconName: "memory"
                    title: "硬件解码器"
                    subtitle: "当前：" + page.decoderLabel(PlayerSettingsProvider.hardwareDecoder)
                    onClicked: page.chooseHardwareDecoder()
                    Icon {
                        name: "arrow_drop_down"
                        color: Theme.onSurfaceVariant
                    }
                }
                SwitchTile {
                    iconName: "data_usage"
                    title: "低内存模式"
                    subtitle: "降低播放器缓冲占用，内存紧张设备上更稳定"
                    isOn: PlayerSettingsProvider.lowMemoryMode
                    onSwitched: value => {
                        PlayerSettingsProvider.setLowMemoryMode(value)
                        page.tell(value ? "已启用低内存模式" : "已关闭低内存模式")
                    }
                }
                ChevronTile {
                    iconName: "auto_fix_high"
                    title: "Anime4K 超分辨率"
                    subtitle: "当前：" + page.anime4kLabel(PlayerSettingsProvider.anime4kType)
                    onClicked: page.chooseAnime4kType()
                }
            }
            AppText {
                width: parent.width
                text: "更改硬件解码器会在下次初始化播放器时生效，某些设备/系统上不支持特定解码器，请根据实际情况选择"
                color: Theme.onSurfaceVariant
                font.pixelSize: 12
                wrapMode: Text.Wrap
            }
        }
        SettingsGroup {
            width: parent.width
            title: "音频与字幕"

            SegmentedList {
                width: parent.width
                ChevronTile {
                    iconName: "surround_sound"
                    title: "音频输出声道"
                    subtitle: "当前：" + page.channelsLabel(PlayerSettingsProvider.audioOutputChannels) + "（仅 MPV 内核生效）"
                    onClicked: page.chooseAudioChannels()
                }
                SwitchTile {
                    iconName: "subtitles"
                    title: "libass 字幕渲染"
                    subtitle: "启用 libass 提供更好的字幕显示效果（仅 MPV 内核）"
                    isOn: PlayerSettingsProvider.enableLibass
                    onSwitched: value => PlayerSettingsProvider.setEnableLibass(value)
                }
            }
        }
        SettingsGroup {
            width: parent.width
            title: "播放行为"

            SegmentedList {
                width: parent.width
                SwitchTile {
                    iconName: "save_alt"
                    title: "边看边存"
                    subtitle: isOn ? "当前：已启用（如果遇到无法播放问题，请禁用）" : "当前：已禁用"
                    isOn: PlayerSettingsProvider.enablePrecache
                    onSwitched: value => {
                        PlayerSettingsProvider.setEnablePrecache(value)
                        page.tell(value ? "已启用边看边存" : "已关闭边看边存")
                    }
                }
                SliderTile {
                    title: "跳转时间（快进/快退）"
                    from: 1
                    to: 60
                    value: PlayerSettingsProvider.seekJumpSeconds
                    valueText: value + " 秒"
                    onMoved: value => PlayerSettingsProvider.setSeekJumpSeconds(Math.round(value))
                }
                SwitchTile {
                    iconName: "block"
                    title: "广告拦截"
                    subtitle: "过滤插播的广告（仅支持mpv内核）"
                    isOn: PlayerSettingsProvider.enableAdBlockerFix
                    onSwitched: value => PlayerSettingsProvider.setEnableAdBlockerFix(value)
                }
                SwitchTile {
                    iconName: "headset"
                    title: "后台播放"
                    subtitle: "应用退到后台或熄屏时继续播放音频"
                    isOn: PlayerSettingsProvider.backgroundPlayback
                    onSwitched: value => PlayerSettingsProvider.setBackgroundPlayback(value)
                }
                SwitchTile {
                    objectName: "player-settings-bottom-progress"
                    iconName: "horizontal_rule"
                    title: "底部进度条"
                    subtitle: "控制栏隐藏后，播放器底部仍保留一条细进度条"
                    isOn: PlayerSettingsProvider.showBottomProgress
                    onSwitched: value => PlayerSettingsProvider.setShowBottomProgress(value)
                }
            }
        }
        SettingsGroup {
            width: parent.width
            title: "存储与外观"

            SegmentedList {
                width: parent.width
                PageTile {
                    page: "LoadingAnimationSettingsPage"
                    iconName: "animation"
                    title: "加载动画设置"
                    subtitle: "自定义加载动画效果"
                }
                ChevronTile {
                    iconName: "cleaning_services"
                    title: "清除视频缓存"
                    subtitle: page.cacheText !== "" ? "当前缓存：" + page.cacheText : "清除所有已缓存的视频片段"
                    onClicked: page.confirmClearCache()
                }
            }
        }
    }
}
