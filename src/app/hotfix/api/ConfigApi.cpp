#include "app/hotfix/api/Api.h"
#include "engine/script/Bind.h"
#include "engine/script/Interpreter.h"
#include "gameBase/downloaders/PlainName.h"
#include "gameConfigs/AppConfig.h"
#include "gameConfigs/ConfigDataTools.h"
#include "gameConfigs/ConfigsLoader.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/Table.h"
#include "gameConfigs/TableList.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameConfigs/tables/SkillTmpl.h"

namespace tyrsk {
namespace {

using config::JsonFileProvider;
using config::Table;

JsonFileProvider* CurrentFiles() {
    return ConfigsLoader::Instance().fileProvider();
}

ScriptValue FindRecord(const Table& table, const ScriptValue& key) {
    const TypeInfo& type = table.GetSchema().recordType;
    const auto* text = key.TryAs<std::string>();
    const auto* field = type.FindField(text ? "productId" : "id");
    if (!field || field->type->kind != (text ? ValueKind::String : ValueKind::Integer))
        key.FailNot("a key of the table");
    const int64_t id = text ? 0 : key.AsInteger();
    for (const void* row : table.UntypedRecords()) {
        const void* value = field->In(row);
        if (text ? *static_cast<const std::string*>(value) == *text : field->type->GetInteger(value) == id) {
            return RecordObject::Lasting(type, row);
        }
    }
    return {};
}

std::vector<ScriptValue> AllRecords(const Table& table) {
    std::vector<ScriptValue> records;
    for (const void* row : table.UntypedRecords()) {
        records.push_back(RecordObject::Lasting(table.GetSchema().recordType, row));
    }
    return records;
}

void DefineTable(Interpreter& interpreter, Table* table) {
    using namespace std::string_literals;
    interpreter.Define(table->GetSchema().recordType.name,
                       ScriptValue::Table({
                           {"Find"s, Bind([table](const ScriptValue& key) { return FindRecord(*table, key); })},
                           {"configs"s, Bind([table] { return AllRecords(*table); })},
                           {"LoadConfigs"s, Bind([table] { table->LoadConfigs(*CurrentFiles()); })},
                       }));
}

}  // namespace

void DefineTables(Interpreter& interpreter) {
    for (Table* table : config::StartupTables()) DefineTable(interpreter, table);
    for (Table* table : config::OnDemandTables()) DefineTable(interpreter, table);

    namespace tools = config::ConfigDataTools;
    using namespace std::string_literals;
    interpreter.Define("ConfigDataTools", ScriptValue::Table({
                                              {"FindSkill"s, Bind(&tools::FindSkill)},
                                              {"GetQuestCompleteNpc"s, Bind(&tools::GetQuestCompleteNpc)},
                                              {"GetQuestCompletePosthouse"s, Bind(&tools::GetQuestCompletePosthouse)},
                                          }));
}

// Scripts can only read both classes. This matters for AppConfig, because it contains folder names.
SCRIPT_CLASS(AppConfig) {
    script.StaticProperty("Instance", [] { return &AppConfig::Instance(); });
}

SCRIPT_CLASS(GAMECFG) {
    script.StaticProperty("Instance", [] { return &GAMECFG::Instance(); });
}

SCRIPT_CLASS(StringConfig) {
    script.Static("GetValue", [](std::string key, std::optional<int64_t> id) {
        return id ? StringConfig::GetValue(key, *id) : StringConfig::GetValue(key);
    });
}

SCRIPT_CLASS(ConfigsLoader) {
    script.SingleInstance([] { return &ConfigsLoader::Instance(); });
    script.Property("fileProvider", [] { return ScriptClass::Instance(typeid(JsonFileProvider), &CurrentFiles); });
}

SCRIPT_CLASS(JsonFileProvider) {
    script.Method("GetJsonFile", [](JsonFileProvider& files, const std::string& name) {
        if (!IsPlainName(name)) throw ScriptError("not the name of a configuration file: " + name);
        return files.GetJsonFile(name);
    });
}

}  // namespace tyrsk
