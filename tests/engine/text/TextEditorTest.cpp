/*
 * Tests the editor behind text fields: which typed characters it accepts, and how the cursor, the
 * selection and erasing behave. Each test sets a text or rules, performs the steps a user would
 * and compares the text or selection that is left. The steps build on each other, because the
 * cursor stays where the last one put it.
 */
#include "engine/text/TextEditor.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(TextEditor, RulesFilterTypedText) {
    using enum TextEditor::Content;
    const auto firstThree = [](const std::string&, int index, char32_t added) { return index < 3 ? added : U'\0'; };
    // Limits and indexes count UTF-16 units. An emoji takes two, so a limit of 3 has room for one,
    // and in the last case the character after the emoji has index 3 and is refused.
    const struct {
        TextEditor::Rules rules;
        const char* typed;
        const char* kept;
    } cases[] = {
        {{}, "a\r\n\tb", "ab"},
        {{.multiline = true}, "a\r\nb", "a\nb"},
        {{.content = Integer}, "-1a2.3", "123"},
        {{.content = Decimal}, "--1-.2.3", "-1.23"},
        {{.content = Alphanumeric}, "a 剑_1", "a1"},
        {{.limit = 3}, "天地玄黄", "天地玄"},
        {{.limit = 3}, "😀😀", "😀"},
        {{.validator = firstThree}, "天😀地", "天😀"},
    };
    for (const auto& c : cases) {
        TextEditor editor;
        editor.rules = c.rules;
        editor.Insert(c.typed);
        EXPECT_EQ(editor.Text(), c.kept);
    }
}

TEST(TextEditor, TypingReplacesTheSelectionIfTheTextIsAllowed) {
    TextEditor editor;
    editor.rules.limit = 3;
    editor.SetText("天地玄");
    editor.Step(-1);
    editor.Step(-1, true);
    // The rules drop the line break, so nothing is inserted and the selection must survive.
    editor.Insert("\n");
    EXPECT_EQ(editor.Selection(), "地");
    // Replacing the selected character frees one place, so the a fits and the b is dropped.
    editor.Insert("ab");
    EXPECT_EQ(editor.Text(), "天a玄");
    editor.Erase(+1);
    // The cursor is at the end by now, so this does nothing, like the last erasing at the start
    // below.
    editor.Erase(+1);
    editor.MoveTo(1);
    editor.Erase(-1);
    editor.Erase(-1);
    EXPECT_EQ(editor.Text(), "a");
}

TEST(TextEditor, MovesAndErasesByWordsAndWholeCharacters) {
    using StepUnit = TextEditor::StepUnit;
    TextEditor editor;
    editor.SetText("go 出门，now 👨‍👩‍👧👍🏽é");
    editor.Step(-1);
    // The two steps remove the thumb with its skin tone and then the whole family, though both
    // consist of several code points.
    editor.Erase(-1);
    editor.Erase(-1);
    EXPECT_EQ(editor.Text(), "go 出门，now é");
    // A word goes together with the blanks after it, while the comma counts as a word of its own.
    for (const char* left : {"go 出门，é", "go 出门é", "go é", "é"}) {
        editor.Erase(-1, StepUnit::Word);
        EXPECT_EQ(editor.Text(), left);
    }

    editor.SetText("go  出门，");
    editor.MoveTo(0);
    editor.Step(+1, true, StepUnit::Word);
    EXPECT_EQ(editor.Selection(), "go  ");
    editor.MoveTo(5);
    editor.SelectWord();
    EXPECT_EQ(editor.Selection(), "出门");
}

TEST(TextEditor, ErasesLinksAndSpritesAsAWhole) {
    TextEditor editor;
    editor.SetRich(true);
    editor.SetText("a<link=5><color=green>[剑]</color></link><sprite=3>b");
    // Positions count shown characters, not tags: the a and the three of the link make 4. The
    // cursor is then behind the link, so the typed character stays outside it.
    editor.MoveTo(4);
    editor.Insert("!");
    editor.Erase(+1);
    EXPECT_EQ(editor.Text(), "a<link=5><color=green>[剑]</color></link>!b");
    editor.Erase(-1);
    editor.Erase(-1);
    EXPECT_EQ(editor.Text(), "ab");
}

}  // namespace
}  // namespace engine
