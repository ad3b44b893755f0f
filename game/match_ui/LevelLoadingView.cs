using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The loading screen of a match: its map, its mode and the progress.</summary>
public sealed class LevelLoadingView : View
{
    /// <summary>The level's picture, if it has one.</summary>
    [Field]
    private RawImage _levelImage = null!;

    [Field]
    private Label _levelNameText = null!;

    [Field]
    private RawImage _levelSchemaImage = null!;

    /// <summary>The markers of the bomb sites by letter. Inactive in modes without sites.</summary>
    [Field]
    private CanvasRect[] _sites = [];

    [Field]
    private Label _gameModeText = null!;

    [Field]
    private Label _gameModeDescriptionText = null!;

    /// <summary>The sizes of the teams.</summary>
    [Field]
    private Label _sidesText = null!;

    [Field]
    private Label _loadingText = null!;

    [Field]
    private Image _progressBar = null!;

    [Field]
    private Label _progressText = null!;

    /// <summary>Creates the screen. It survives scene changes, so the caller has to destroy it.</summary>
    public static LevelLoadingView Create()
    {
        var view = Clone(Assets.Load<LevelLoadingView>("Start/Loading")!);
        view.SceneObject.KeepAcrossScenes();
        return view;
    }

    public void SetLevel(LevelDefinition level)
    {
        _levelNameText.Text = level.DisplayName;
        _levelSchemaImage.Texture = level.Schema.Texture;
        _levelImage.Texture = level.FullScreenImage;
        _levelImage.Enabled = level.FullScreenImage != null;
    }

    public void SetGameMode(GameMode mode)
    {
        _gameModeText.Text = mode.LocalizedName;
        _gameModeDescriptionText.Text = mode.LocalizedDescription;
        _sidesText.Text = mode.Controller.IsFreeForAll
            ? TextUtils.Format(Texts.Get("LevelLoadingView/Players"), mode.MaxPlayers)
            : TextUtils.Format(Texts.Get("LevelLoadingView/Sides"), mode.CtTeamSize, mode.TrTeamSize);
        _sidesText.Transform.Parent!.SceneObject.SetActive(mode.MaxPlayers > 1);
    }

    /// <summary>Marks the bomb sites on the map. Call it when the level has been loaded.</summary>
    public void ShowSites(LevelSchema schema)
    {
        foreach (var site in Scenes.FindAll<BombSite>())
        {
            var way = (site.CachedTransform.Position - schema.CameraPosition) / (2 * schema.CameraSize);
            var sign = _sites[(int)site.Type];
            sign.AnchorMin = sign.AnchorMax = new(0.5f + way.X, 0.5f + way.Z);
            sign.SceneObject.SetActive(true);
        }
    }

    public override void Show()
    {
        base.Show();
        SetProgress(0);
    }

    public void SetLoadingText(string text) => _loadingText.Text = text;

    /// <param name="progress">From 0 to 1.</param>
    public void SetProgress(float progress)
    {
        _progressBar.Fill = progress;
        _progressText.Text = $"{progress * 100:0} %";
    }
}
