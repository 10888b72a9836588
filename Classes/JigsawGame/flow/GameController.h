#pragma once

#include <string>

namespace ns_JigsawPlay {

class IActivityIcon;
class IGameModel;
class IJigsaw;
class IShowAlbumView;
class IShowJigsawView;

/// Shows in the views what the model holds.
class IGameController {
public:
    virtual ~IGameController() = default;

    /// None of them is owned. What needs one that is null does nothing.
    virtual void init(IGameModel* model, IShowAlbumView* albumView, IShowJigsawView* jigsawView, IJigsaw* jigsaw,
                      IActivityIcon* activityIcon) = 0;

    virtual void drawJigsaw() = 0;
    virtual void drawActivityIcon() = 0;

    virtual void showJigsawAlbum() = 0;
    /// Opens a finished picture of the album; of any other, a message box tells why not.
    virtual void showJigsawItem(int index) = 0;
    /// Closes the album and its picture.
    virtual void quit() = 0;
};

class GameController final : public IGameController {
public:
    void init(IGameModel* model, IShowAlbumView* albumView, IShowJigsawView* jigsawView, IJigsaw* jigsaw,
              IActivityIcon* activityIcon) override;
    void drawJigsaw() override;
    void drawActivityIcon() override;
    void showJigsawAlbum() override;
    void showJigsawItem(int index) override;
    void quit() override;

private:
    bool isInAlbum(int index) const;

    IGameModel* _model = nullptr;
    IShowAlbumView* _albumView = nullptr;
    IShowJigsawView* _jigsawView = nullptr;
    IJigsaw* _jigsaw = nullptr;
    IActivityIcon* _activityIcon = nullptr;
};

}  // namespace ns_JigsawPlay
