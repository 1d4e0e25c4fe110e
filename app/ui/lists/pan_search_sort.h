#pragma once

/// The order of search results from cloud drives. ResultSortBar shows it; QML has it as a number.
enum class PanSearchSort { defaultOrder, views, updateTime };
