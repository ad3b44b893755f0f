/*
 * Switches between two images that share one label: SetLevel shows a single map's own picture,
 * SetAllLevels a picture for the whole mode. Each method turns the other's image off, so they can
 * be called in any order.
 */
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>The map that the party has chosen, or a picture that stands for all maps of its mode.</summary>
public sealed class LobbySelectedLevelView : View
{
    [Field]
    private Texture? _allTdmLevel;

    [Field]
    private Texture? _allDefuseLevel;

    [Field]
    private RawImage _image = null!;

    [Field]
    private RawImage _levelImage = null!;

    [Field]
    private Label _text = null!;

    public void SetLevel(LevelDefinition level)
    {
        _image.SceneObject.SetActive(false);
        _levelImage.SceneObject.SetActive(true);
        _levelImage.Texture = level.FullScreenImage;
        _text.Text = level.DisplayName;
    }

    public void SetAllLevels(string gameMode)
    {
        _levelImage.SceneObject.SetActive(false);
        _image.SceneObject.SetActive(true);
        // The match is by part and by case: "Defuse" gets the defuse picture, while "defuse" or
        // another mode gets the other one.
        _image.Texture = gameMode.Contains("Defuse", StringComparison.Ordinal) ? _allDefuseLevel : _allTdmLevel;
        _text.Term = "Lobby/AllMaps";
    }
}
