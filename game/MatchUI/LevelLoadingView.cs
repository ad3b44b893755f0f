using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The loading screen of a match: its map, its mode and the progress.</summary>
public sealed class LevelLoadingView : View
{
    /// <summary>Some steps report nothing for seconds. Meanwhile, the bar creeps on by up to this share of what is left.</summary>
    private const float LongestCreep = 0.12f;

    /// <summary>Seconds until two thirds of that are reached.</summary>
    private const float CreepTime = 5;

    /// <summary>The level's picture, if it has one.</summary>
    [Field]
    private RawImage _levelImage = null!;

    /// <summary>The background of a level without a picture. Without a graphics card, a hidden one would take time, too.</summary>
    [Field]
    private SceneObject _shade = null!;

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

    private float _reported;
    private double _reportedAt;
    private float _shown;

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
        _shade.SetActive(!_levelImage.Enabled);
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
        (_reported, _reportedAt, _shown) = (0, Time.UnscaledNow, 0);
        Draw(0);
    }

    public void SetLoadingText(string text) => _loadingText.Text = text;

    /// <param name="progress">From 0 to 1.</param>
    public void SetProgress(float progress)
    {
        if (progress != _reported)
            (_reported, _reportedAt) = (progress, Time.UnscaledNow);
        Draw(progress);
    }

    protected override void OnFrame()
    {
        var waited = (float)(Time.UnscaledNow - _reportedAt);
        Draw(_reported + (1 - _reported) * LongestCreep * (1 - MathF.Exp(-waited / CreepTime)));
    }

    /// <summary>The bar never goes back.</summary>
    private void Draw(float progress)
    {
        _shown = MathF.Max(_shown, progress);
        _progressBar.Fill = _shown;
        _progressText.Text = $"{_shown * 100:0}%";
    }
}
