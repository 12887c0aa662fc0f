/// The lists from which random names are drawn.
#pragma once

#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A family name.
struct SurName {
    std::string surName;

    static constexpr const char* CONFIG_FILES[] = {"SurName"};
    static ListTable<SurName>& configs();
};

/// A part of a given name.
struct SecondName {
    std::string name;

    static constexpr const char* CONFIG_FILES[] = {"SecondName"};
    static ListTable<SecondName>& configs();
};

/// A male given name.
struct MaleName {
    std::string name;

    static constexpr const char* CONFIG_FILES[] = {"MaleName"};
    static ListTable<MaleName>& configs();
};

/// A female given name.
struct FemaleName {
    std::string name;

    static constexpr const char* CONFIG_FILES[] = {"FemaleName"};
    static ListTable<FemaleName>& configs();
};

/// A text that names must not contain. Loaded only by the hot-fix module.
struct NameBan {
    std::string text;

    static constexpr const char* CONFIG_FILES[] = {"NameBan"};
    static ListTable<NameBan>& configs();
};

}  // namespace config
