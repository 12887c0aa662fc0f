#include <cstdio>
#include <exception>
#include <span>
#include <string>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/system/Files.h"
#include "pack/IconFile.h"
#include "pack/Packer.h"
#include "pack/ProgramUpdate.h"
#include "pack/References.h"
#include "pack/Signature.h"

namespace {

using engine::Files;

constexpr char kUsage[] =
    "usage: tyrsk-pack CONTENT_FOLDER OUTPUT_FOLDER KEY_FILE [TOOL_SOURCE_FOLDER...]\n"
    "       tyrsk-pack --icon SVG_FILE ICO_FILE\n"
    "       tyrsk-pack --update FOLDER KEY_FILE PACK_FILE\n"
    "       tyrsk-pack --unpack PACK_FILE FOLDER\n"
    "       tyrsk-pack --check CONTENT_FOLDER OUTPUT_FOLDER\n"
    "With --update, packs the files of FOLDER as a signed program update. With --unpack, writes the files of an\n"
    "update to FOLDER. With --check, reports references in the tables and maps to something that does not exist.\n"
    "OUTPUT_FOLDER must contain the packed content.\n";

int Report(const std::vector<std::string>& errors) {
    for (const std::string& error : errors) std::fprintf(stderr, "%s\n", error.c_str());
    return errors.empty() ? 0 : 1;
}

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
    if (arguments.size() == 3 && arguments[0] == "--unpack") {
        pack::UnpackProgramUpdate(arguments[1], arguments[2]);
        return 0;
    }
    if (arguments.size() == 3 && arguments[0] == "--check") {
        return Report(pack::FindBrokenReferences(arguments[1], arguments[2]));
    }
    if (arguments.size() < 3 || arguments[0].starts_with("-")) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    const auto tools = arguments.subspan(3);
    return Report(pack::Pack({arguments[0], arguments[1], arguments[2], {tools.begin(), tools.end()}}).errors);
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
