/*
 * Opens a scene with an edit box, types into it and checks which of the scene's functions are
 * called, with what text. The owner resolves each function name of the scene to a handler that
 * notes the name and the box's text.
 */
#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/widgets/VORNEditBox.h"

using namespace drovik;

/// Its functions are those that the scene names.
struct VORNEditBoxTest : tests::Stage {
    struct Owner : engine::Ref, VORNSelectorResolver {
        MenuItemHandler onResolveVORNCCMenuItemSelector(Ref*, const std::string&) override { return {}; }
        ControlHandler onResolveVORNCCControlSelector(Ref*, const std::string&) override { return {}; }
        EditBoxHandler onResolveVORNUIEditBoxSelector(Ref*, const std::string& name) override {
            // The name is copied, as the handler runs long after this call. It also holds the
            // owner, which must outlive the box.
            return [this, name](engine::EditBox* box) { heard.push_back(name + " " + box->getText()); };
        }
        std::vector<std::string> heard;
    };
};

TEST_F(VORNEditBoxTest, TellsWhatIsTyped) {
    tests::writeScene(dataFolder(), "main",
                      "CCNode\n  name: UIEditBox contentSize=200,50 position=100,100 maxLength=3 insetLeft=9\n"
                      "    background=demo/ui:panel.png textChangedEvent=owner:typed returnEvent=owner:entered\n");
    const auto owner = engine::make<Owner>();
    add(tests::openScene("main", owner.get()));
    frames();
    tap("name");
    type("Ada!\n");
    // With maxLength=3 the "!" is refused and tells nothing. The line break ends the input and
    // calls the return event with the text so far.
    EXPECT_THAT(owner->heard, testing::ElementsAre("typed A", "typed Ad", "typed Ada", "entered Ada"));
    EXPECT_EQ(find<VORNEditBox>("name")->getInsetLeft(), 9);
}
