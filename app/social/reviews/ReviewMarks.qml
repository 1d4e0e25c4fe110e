import QtQuick
import Kivora.Reviews
import Kivora.Ui

/// Whether a review is still being looked at, and who may see it, where that is worth a word.
Flow {
    id: marks

    required property Review review

    visible: review.status === "pending" || review.status === "rejected" || review.visibility !== "public"
    spacing: 8

    ReviewMark {
        visible: marks.review.status === "pending"
        iconName: "hourglass_empty"
        text: "审核中"
    }
    ReviewMark {
        visible: marks.review.status === "rejected"
        iconName: "error"
        text: "未通过"
        tint: Theme.error
    }
    ReviewMark {
        visible: marks.review.visibility === "friends"
        iconName: "people"
        text: "朋友圈"
        tint: Theme.tertiary
    }
    ReviewMark {
        visible: marks.review.visibility === "private"
        iconName: "lock"
        text: "仅自己可见"
        tint: Theme.secondary
    }
}
