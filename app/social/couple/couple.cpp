/*
 * Registers the couple pages with the navigator, each by a page name and the name of its view,
 * with the route kind given for dialogs and sheets.
 */
#include "app/social/couple/couple.h"

#include "app/core/navigator.h"

void addCouple(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/Couple");
    pages.add("CoupleSpacePage", "CoupleSpacePageView");
    pages.add("CoupleRequestDialog", "CoupleRequestDialogView", Route::Dialog);
    pages.add("CoupleSettingsSheet", "CoupleSettingsSheet", Route::Sheet);
    pages.add("EditNicknameDialog", "EditNicknameDialogView", Route::Dialog);
    pages.add("RankingVisibilityPrompt", "RankingVisibilityPrompt", Route::Dialog);
    pages.add("CoupleMomentsPage", "CoupleMomentsPageView");
    // CoupleMomentsPage opens the sheet by this very name, so the two must change together.
    pages.add("AddMomentSheet", "AddMomentSheetView", Route::Sheet);
    pages.add("CoupleRankingPanel", "CoupleRankingPanelView");
    pages.add("SharedTicketsPage", "SharedTicketsPageView");
    pages.add("CheckInRankingPage", "CheckInRankingPageView");
}
