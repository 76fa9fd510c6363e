// AiSharing: what others share of their looks, moves and props.
#pragma once

class AiSharing {
public:
    static void Register();
};
