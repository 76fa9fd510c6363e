#include "hub/boxes/EyelessBoxViews.h"

DESCRIBE(EyelessBoxFirstVerticalView, brask::uikit::BaseView)
DESCRIBE(EyelessBoxFirstLandscapeView, brask::uikit::BaseView)
DESCRIBE(EyelessBoxSecondVerticalView, brask::uikit::BaseView)
DESCRIBE(EyelessBoxSecondLanscapeView, brask::uikit::BaseView)
DESCRIBE(EyelessBoxRewardVerticalView, brask::uikit::BaseView)
DESCRIBE(EyelessBoxRewardLandscapeView, brask::uikit::BaseView)
