// PostsSection: what somebody has posted.
#pragma once

#include "social/posts/DongTaiUi.h"

class PostsSection final : public DongTaiUi {
    DESCRIBED(PostsSection)

protected:
    void Created() override;
};
