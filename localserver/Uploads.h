// Uploads: pictures, films and voices that users send. They last as long as the accounts do.
#pragma once

class Uploads {
public:
    // Gives the name under which clients find it, in whatever folder of the content server they look.
    static std::string Keep(const std::string& name, const std::string& bytes);
    static Result<std::string> Read(const std::string& name);
    static void Save(); // what came before the accounts had a folder
};
