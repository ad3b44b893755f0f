using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Start;

/// <summary>
/// The first page of the pause screen in a level that is tried alone. It leads to another level, to a match, or out of the game.
/// </summary>
public sealed class LevelTabController : TabController<LevelTabController>
{
    [Field]
    private LevelSelect _level = null!;

    [Field]
    private GameModeSelect _mode = null!;

    [Field]
    private Button _visit = null!;

    [Field]
    private Button _match = null!;

    [Field]
    private Button _quit = null!;

    private LevelDefinition _here = null!;

    /// <summary>Called when the player wants to try the chosen level alone.</summary>
    public Action<LevelDefinition>? VisitRequested { get; set; }

    public Action<GameMode, LevelDefinition>? MatchRequested { get; set; }

    /// <param name="here">The level in which the player is.</param>
    public static LevelTabController Create(Transform parent, LevelDefinition here)
    {
        var page = Clone(Assets.Load<LevelTabController>("Start/Level")!, parent);
        page._here = here;
        return page;
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _level.SetOptions(LevelCatalog.GetAllLevels());
        _level.ValueChanged = ShowModes;
        _visit.Clicked += () => VisitRequested?.Invoke(_level.Value);
        _match.Clicked += () => MatchRequested?.Invoke(_mode.Value, _level.Value);
        _quit.Clicked += () => App.Current.Quit();
    }

    protected override void OnOpen() => _level.SetValue(_here);

    protected override void OnClose() { }

    /// <summary>Shows the game modes that can be played in the level.</summary>
    private void ShowModes(LevelDefinition level)
    {
        GameMode[] modes = [.. level.GameModes.Select(name => Assets.Load<GameMode>($"GameModes/{name}")).OfType<GameMode>()];
        _mode.SetOptions(modes);
        _match.Interactable = modes.Length > 0;
        _visit.Interactable = level != _here;
        if (modes.Length > 0)
            _mode.SetValue(modes[0]);
    }
}

public sealed class LevelSelect : SelectField<LevelDefinition>
{
    protected override void RenderValue(Label text, Image? image, LevelDefinition value) => text.Text = value.DisplayName;
}

public sealed class GameModeSelect : SelectField<GameMode>
{
    protected override void RenderValue(Label text, Image? image, GameMode value) => text.Text = value.LocalizedName;
}
