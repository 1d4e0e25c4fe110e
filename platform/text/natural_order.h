#pragma once

#include <QStringView>

/// How one name stands to another for people, who count: "第2集" before "第10集", and "a" before "B". Below 0
/// when it comes first; 0 only for names that differ in nothing but case.
int naturalCompare(QStringView one, QStringView other);
