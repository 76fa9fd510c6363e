// HomeTab: the hub's tabs. OPEN_HOME_VIEW takes one.
#pragma once

ENUM(HomeTab, def, newmain, home, dongtai, shangcheng, xiaoxi, buildcenter, my)
