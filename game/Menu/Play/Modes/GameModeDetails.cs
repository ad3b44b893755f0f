using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Describes the chosen mode. It also shows a picture of a map, unless the player can choose the maps.</summary>
public sealed class GameModeDetails : View
{
    [Field]
    private Label _nameText = null!;

    [Field]
    private Label _descriptionText = null!;

    [Field]
    private RawImage _picture = null!;

    [Field]
    private Label _levelsText = null!;

    public void ShowMode(string mode, bool canChooseLevels)
    {
        Show();
        var levels = LevelCatalog.GetLevels(mode);
        _nameText.Text = GameModeLoader.GetGameModeName(mode);
        _descriptionText.Text = GameModeLoader.GetGameModeDescription(mode);
        _picture.SceneObject.SetActive(!canChooseLevels && levels.Length > 0);
        if (levels.Length > 0)
            _picture.Texture = levels[0].FullScreenImage;
        _levelsText.Text = string.Join(", ", levels.Select(level => level.DisplayName));
    }
}
