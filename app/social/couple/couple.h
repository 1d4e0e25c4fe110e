#pragma once

class AppContext;

/// The space of two people who belong together: "CoupleSpacePage", and what it leads to.
void addCouple(AppContext& context);
