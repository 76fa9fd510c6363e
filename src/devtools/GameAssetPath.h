// GameAssetPath: where developers' tools look for the client's own files.
#pragma once

class GameAssetPath {
public:
    static const std::string& Root(); // the data folder, as on a phone
};
