import QtQuick
import Kivora.Gallery
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("影片", "Films")

    readonly property real cell: Math.min(width, 400)

    Sample {
        label: "PagedGridView, PosterCard"
        PagedGridView {
            width: Math.min(root.width, 824)
            height: 560
            pages: GallerySamples.films
            delegate: PosterCard {
                required property var item

                width: GridView.view.tileWidth
                title: item.name
                subtitle: item.year
                badge: item.score
                progress: item.watched
                cover: item.hasCover ? OverlaySamples.picture : ""
            }
        }
    }
    Sample {
        label: AppStrings.text("没有内容", "nothing there")
        PagedGridView { width: root.cell; height: 320; pages: GallerySamples.nothing; delegate: Item {} }
    }
    Sample {
        label: AppStrings.text("加载失败", "could not load")
        PagedListView { width: root.cell; height: 320; pages: GallerySamples.failing; delegate: Item {} }
    }
    Sample {
        label: "SurfaceCard, PressableCard { padding: 0 }"
        SurfaceCard {
            width: 180
            height: 120
            padding: 0
            RemoteImage { source: OverlaySamples.picture }
        }
        PressableCard {
            width: 180
            height: 120
            padding: 0
            RemoteImage { source: OverlaySamples.picture }
        }
    }
    Sample {
        label: "QrCode"
        QrCode { content: "https://kivora.example/sign-in?code=520520" }
        QrCode { isLoading: true }
        QrCode { problem: AppStrings.text("二维码加载失败", "The code could not be loaded") }
    }
}
