// The part of ChatView that inserts tags into the input and finds them again.

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "Zevrin.CoreModule/Utf16.h"
#include "engine/ui/InputField.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/social/chat/ChatLinks.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameCore/social/chat/EmojiSelectView.h"
#include "gameCore/ui/LoadByName.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {
namespace {

constexpr std::string_view kSpriteTag = "<sprite=";
constexpr std::string_view kLinkTag = "<link=";
constexpr std::string_view kLinkEndTag = "</link>";

struct Tag {
    size_t begin, end;
    std::string_view value;
};

/// Returns every tag that consists of `opening`, an accepted value and ">".
std::vector<Tag> FindTags(std::string_view text, std::string_view opening, bool (*accepts)(std::string_view)) {
    std::vector<Tag> tags;
    for (size_t at = text.find(opening); at != std::string_view::npos; at = text.find(opening, at + 1)) {
        const size_t first = at + opening.size();
        const size_t close = text.find('>', first);
        if (close == std::string_view::npos) break;
        const std::string_view value = text.substr(first, close - first);
        if (accepts(value)) tags.push_back({at, close + 1, value});
    }
    return tags;
}

/// Whether the value has two or more characters, all digits. The first may also be "-" or "|".
bool IsObjectId(std::string_view value) {
    return value.size() > 1 && value.find_first_of("-|0123456789") == 0 &&
           value.find_first_not_of("0123456789", 1) == std::string_view::npos;
}

}  // namespace

size_t ChatView::FindCurrentSpecialTagEnd(std::string_view text, size_t position) {
    for (const Tag& sprite : FindTags(text, kSpriteTag, IsPlainWord)) {
        if (sprite.begin <= position && position < sprite.end) return sprite.end;
    }
    const std::vector<Tag> links = FindTags(text, kLinkTag, IsPlainWord);
    const size_t lastClose = text.rfind(kLinkEndTag);
    if (links.empty() || lastClose == std::string_view::npos || lastClose <= links.front().end) return position;
    return position < links.front().begin ? position : std::max(position, lastClose + kLinkEndTag.size());
}

void ChatView::GetLinkedItemIdsFromContent(std::string_view text, std::span<int64_t> fillIds) {
    const std::vector<Tag> links = FindTags(text, kLinkTag, IsObjectId);
    for (size_t i = 0; i < std::min(links.size(), fillIds.size()); ++i)
        fillIds[i] = TryParseLong(links[i].value).value_or(0);
}

char32_t ChatView::OnValidateInput(const std::string& text, int charIndex, char32_t addedChar) {
    const size_t position = Utf16Truncate(text, charIndex).size();
    return FindCurrentSpecialTagEnd(text, position) == position ? addedChar : 0;
}

void ChatView::Insert(std::string_view insert, CaretAfter caret) {
    std::string text = input->Text();
    const size_t position = FindCurrentSpecialTagEnd(text, input->Caret());
    text.insert(position, insert);
    input->SetText(text);
    TakeKeys();
    input->SetCaret(caret == CaretAfter::AtInsert ? position : text.size());
}

void ChatView::InsertItem(const GameItemGrid* grid) {
    if (grid && grid->item() && grid->tmpl())
        Insert(ChatLinks::ToObject(grid->item()->n64_serial, grid->tmpl()->name), CaretAfter::AtInsert);
}

void ChatView::InsertPet(const pet::tagPetInfo* pet) {
    if (const auto* kind = pet ? config::MonsterTmpl::Find(pet->baseRole.dwTypeId) : nullptr)
        Insert(ChatLinks::ToObject(pet->baseRole.dwId, kind->name), CaretAfter::AtInsert);
}

void ChatView::InsertRole(const BaseRoleSync* role) {
    if (role) Insert(ChatLinks::ToObject(role->dwId, RoleNameOf(*role)), CaretAfter::AtInsert);
}

void ChatView::InsertSprite(int32_t spriteId) {
    Insert(Format("{0}{1}>", kSpriteTag, spriteId), CaretAfter::AtEnd);
}

void ChatView::InsertEmoji(const EmojiItem* emoji) {
    if (emoji && !emoji->emojiStr.empty()) Insert(emoji->emojiStr, CaretAfter::AtEnd);
}

void ChatView::SendCurrentPlayerPosition() {
    Insert(ChatLinks::ToPlayerPosition(), CaretAfter::AtEnd);
}

}  // namespace tyrsk
