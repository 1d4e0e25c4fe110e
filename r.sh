export WINEPREFIX=/work/wt/host/build/debug/host/wine WINEDEBUG=-all
wine a.exe; wineserver -k
