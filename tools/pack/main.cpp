#include <cstdio>
#include <exception>

#include "Zevrin.CoreModule/Runtime.h"
#include "pack/Packer.h"

int main(int argc, char** argv) {
    if (argc < 4) {
        std::fputs("usage: tyrsk-pack CONTENT_FOLDER OUTPUT_FOLDER KEY_FILE [TOOL_SOURCE_FOLDER...]\n", stderr);
        return 2;
    }
    try {
        const zevrin::Runtime runtime;
        const pack::PackResult result = pack::Pack({argv[1], argv[2], argv[3], {argv + 4, argv + argc}});
        for (const std::string& error : result.errors) std::fprintf(stderr, "%s\n", error.c_str());
        return result.errors.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "tyrsk-pack: %s\n", error.what());
        return 1;
    }
}
