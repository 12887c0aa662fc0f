#include <cstdio>
#include <exception>
#include <span>
#include <string>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/system/Files.h"
#include "pack/IconFile.h"
#include "pack/Packer.h"
#include "pack/ProgramUpdate.h"
#include "pack/Signature.h"

namespace {

using engine::Files;

constexpr char kUsage[] =
    "usage: tyrsk-pack CONTENT_FOLDER OUTPUT_FOLDER KEY_FILE [TOOL_SOURCE_FOLDER...]\n"
    "       tyrsk-pack --icon SVG_FILE ICO_FILE\n"
    "       tyrsk-pack --update FOLDER KEY_FILE PACK_FILE\n"
    "The last form packs the files of FOLDER as a signed program update.\n";

int Run(std::span<const std::string> arguments) {
    if (arguments.size() == 3 && arguments[0] == "--icon") {
        Files::WriteAllBytes(arguments[2], pack::MakeIconFile(Files::ReadAllText(arguments[1])));
        return 0;
    }
    if (arguments.size() == 4 && arguments[0] == "--update") {
        const auto key = pack::LoadOrMakeKey(arguments[2]);
        Files::WriteAllBytes(arguments[3], pack::MakeProgramUpdate(arguments[1], key));
        return 0;
    }
    if (arguments.size() < 3 || arguments[0].starts_with("-")) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    const auto tools = arguments.subspan(3);
    const pack::PackResult result =
        pack::Pack({arguments[0], arguments[1], arguments[2], {tools.begin(), tools.end()}});
    for (const std::string& error : result.errors) std::fprintf(stderr, "%s\n", error.c_str());
    return result.errors.empty() ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
    try {
        const zevrin::Runtime runtime;
        return Run(std::vector<std::string>(argv + 1, argv + argc));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "tyrsk-pack: %s\n", error.what());
        return 1;
    }
}
