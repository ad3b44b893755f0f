using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Shows the chosen mode with its maps, and opens the choice.</summary>
public sealed class PlayOptionsButton : View
{
    private static readonly Log _log = Log.GetLogger(nameof(PlayOptionsButton));

    [Field]
    private Label _gameModeText = null!;

    [Field]
    private Label _levelsText = null!;

    [Field]
    private Button _button = null!;

    /// <summary>Shows the first of the maps.</summary>
    [Field]
    private RawImage _picture = null!;

    public Action? Clicked { get; set; }

    /// <summary>False for party members who may not choose the mode.</summary>
    public bool Clickable { get; set; } = true;

    /// <summary>Null if nothing is chosen, or if the choice no longer exists in this version.</summary>
    public PlayOptions? PlayOptions { get; private set; }

    public bool Interactable
    {
        set => _button.Interactable = value;
    }

    protected override void OnCreated()
    {
        _button.Clicked += () =>
        {
            if (Clickable)
                Clicked?.Invoke();
        };
        SetPlayOptions(PlayOptions);
    }

    public void SetPlayOptions(PlayOptions? options)
    {
        PlayOptions = options;
        if (options != null)
            try
            {
                ShowOptions(options);
                return;
            }
            catch (Exception failure)
            {
                // The choice was stored by an older version, whose mode or map no longer exists.
                _log.Info($"The last choice can't be played any more: {failure.Message}");
                PlayOptions = null;
            }
        _gameModeText.Text = Texts.Get("Common/NotSelected");
        _levelsText.SceneObject.SetActive(false);
    }

    private void ShowOptions(PlayOptions options)
    {
        var mode = GameModeLoader.LoadGameMode(options.GameMode);
        var levels = LevelCatalog.GetLevels(options.Levels);
        _gameModeText.Text = mode.LocalizedName;
        _levelsText.SceneObject.SetActive(options.Levels.Length > 0);
        _levelsText.Text = string.Join(",", levels.Select(level => level.DisplayName));
        _picture.Texture = levels.Concat(LevelCatalog.GetLevels(mode.Name)).First().FullScreenImage;
    }
}
