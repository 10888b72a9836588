#pragma once

#include <memory>
#include <string>

#include "engine/drawing/Textured.h"
#include "engine/drawing/Vertex.h"
#include "engine/nodes/Node.h"
#include "engine/nodes/ShowsText.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// A font file and how it is drawn.
struct TtfConfig {
    std::string fontFilePath;
    float fontSize = 12;
    int outlineSize = 0;  ///< Holds for system fonts too.
};

/// Shows a text in a bitmap font, a font file or one of the system's fonts. It knows nothing of languages.
///
/// The content size is right at once after any setter.
class Label : public Node, public ShowsText, public Blended {
public:
    enum class Kind { BitmapFont, Ttf, SystemFont };

    static Label* create();
    static Label* createWithBMFont(const std::string& file, const std::string& text);
    static Label* createWithTTF(const TtfConfig& config, const std::string& text);
    static Label* createWithSystemFont(const std::string& text, const std::string& font, float size);
    Label();
    ~Label() override;

    virtual void setString(const std::string& text);
    const std::string& getString() const override { return _string; }

    // ---- Font. Setting one makes the label draw with it.

    /// The file may reset colour, dimensions and alignments; whoever wants them kept sets them again. `size` 0 is the
    /// font's own. False when there is no such font, and nothing changes.
    virtual bool setBMFontFilePath(const std::string& file, Vec2 imageOffset = {}, float size = 0);
    const std::string& getBMFontFilePath() const { return _bmFontFile; }
    virtual void setBMFontSize(float size);
    float getBMFontSize() const { return _bmFontSize; }

    /// A file that isn't there is taken as the name of a system font.
    virtual bool setTTFConfig(const TtfConfig& config);
    const TtfConfig& getTTFConfig() const { return _ttf; }

    /// There is always some font, whatever the name is.
    virtual void setSystemFontName(const std::string& name);
    const std::string& getSystemFontName() const { return _systemFont; }
    virtual void setSystemFontSize(float size);
    float getSystemFontSize() const { return _systemFontSize; }

    Kind getKind() const { return _kind; }

    // ---- Look

    /// Of font files and system fonts; the node's own colour tints every kind.
    void setTextColor(Color4B color);
    Color4B getTextColor() const { return _textColor; }
    void enableOutline(Color4B color, int size);
    void disableOutline();
    int getOutlineSize() const { return _ttf.outlineSize; }
    Color4B getOutlineColor() const { return _outlineColor; }
    void setBlendFunc(BlendFunc blend) override;
    BlendFunc getBlendFunc() const override { return _blend; }

    // ---- Layout

    /// 0 leaves a side to the text. A given width breaks lines while wrap is on.
    virtual void setDimensions(float width, float height);
    Size getDimensions() const { return _style.dimensions; }
    void setHorizontalAlignment(HorizontalAlignment alignment);
    HorizontalAlignment getHorizontalAlignment() const { return _style.horizontal; }
    void setVerticalAlignment(VerticalAlignment alignment);
    VerticalAlignment getVerticalAlignment() const { return _style.vertical; }
    void enableWrap(bool enabled);
    bool isWrapEnabled() const { return _style.wrap; }
    virtual void setLineSpacing(float spacing);
    float getLineSpacing() const { return _style.lineSpacing; }
    int getStringNumLines() const;

    const Size& getContentSize() const override;
    void draw(Renderer& renderer, const Mat4& transform, uint32_t flags) override;

protected:
    /// May put in each letter's place the one that a bitmap font will draw for it, before the lines are broken.
    virtual void shapeForMeasuring(std::u32string& text) const {}
    /// May reorder a broken line of a bitmap font before it is drawn from left to right.
    virtual void arrangeLine(std::u32string& line) const {}

    /// The text must be laid out anew.
    void markContentDirty();
    /// Font and text must be laid out anew.
    void markFontDirty();

    Kind _kind = Kind::SystemFont;
    std::string _string;
    std::u32string _points;  ///< What is shown; a text that is no UTF-8 leaves it as it was.
    std::string _bmFontFile;
    float _bmFontSize = 0;
    TtfConfig _ttf;
    std::string _systemFont;
    float _systemFontSize = 12;
    bool _contentDirty = true, _fontDirty = true;

private:
    /// Neighbours among the quads that show the same page.
    struct Run {
        int page;
        size_t begin, end;
    };

    RefPtr<Font> findFont() const;
    void layOut();
    void updateQuads();
    void addQuads(const Glyph& (Font::*find)(uint32_t), Color4B color);
    void addQuad(const Glyph& glyph, Vec2 pen, Color4B color);
    /// A colour of the text as its vertices carry it.
    Color4B toVertex(Color4B color) const;

    RefPtr<Font> _font;
    TextStyle _style;
    TextLayout _layout;
    std::vector<Quad> _quads;
    std::vector<Run> _runs;
    Vec2 _imageOffset;
    Color4B _textColor, _outlineColor;
    BlendFunc _blend;

    /// What the quads were made with.
    Color4B _drawnText, _drawnOutline;
    bool _quadsDirty = true;
};

}  // namespace engine
