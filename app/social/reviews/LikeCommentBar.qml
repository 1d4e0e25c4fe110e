import QtQuick
import Kivora.Reviews
import Kivora.Ui

/// Likes a review, and leads to what others say about it.
Row {
    id: bar

    required property Review review

    signal commentRequested

    spacing: 8

    ReviewPill {
        text: bar.review.likeCount < 1 ? "点赞" : bar.review.likeCount
        iconName: bar.review.isLiked ? "favorite" : "favorite_border"
        isOn: bar.review.isLiked
        accessibleName: `${isOn ? "取消点赞" : "点赞"}，当前 ${bar.review.likeCount}`
        onClicked: Reviews.toggleLike(bar.review)
    }
    ReviewPill {
        text: bar.review.commentCount < 1 ? "评论" : bar.review.commentCount
        iconName: "chat_bubble_outline"
        accessibleName: `评论，当前 ${bar.review.commentCount} 条`
        onClicked: bar.commentRequested()
    }
}
