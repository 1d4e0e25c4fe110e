import QtQuick
import Kivora.Ui

Section {
    id: root
    title: "MarkdownTextView"

    MarkdownTextView {
        width: Math.min(root.width, 760)
        text: "# 4.3 更新说明\n欢迎回来！详情见 https://kivora.example/news，或直接进入房间 kivora://room/123456。\n\n"
            + "## 新功能\n1. **同步播放**更稳\n2. 弹幕可以*倾斜*\n   - 顶部\n   - 底部\n\n"
            + "> 今晚八点一起看。\n\n```\n// 播放速度\nfinal double speed = 1.5;\n```\n\n"
            + "| 平台 | 状态 |\n|---|:-:|\n| Windows | 完成 |\n| Linux | `beta` |\n\n---\n### 感谢\n每一位反馈问题的朋友。"
    }
}
