/*
 * Keeps one pending choice of mode and maps while the overlay is open. Open stores the lobby type,
 * the last choice and the callback first, because OnOpen restores the last choice from them. That
 * choice and clicks on the mode buttons both go through SelectMode, which checks the mode, marks
 * its button and fills the map list. The map views then change the selected set through Choose.
 * The callback gets the options from OnPlayClicked, or null from RequestClose.
 */
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Lobby;
using LevelDefinition = Korvanth.Vashmere.Level.LevelDefinition;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Lets the player choose a mode, and its maps if the mode allows it.</summary>
public sealed class GameModeSelectController : OverlayTabController<GameModeSelectController>
{
    private const int MostLevels = 10;

    [Field]
    private LevelSelectItemView _levelSelectItemView = null!;

    [Field]
    private Transform _gameModeLayout = null!;

    [Field]
    private GameModeButton _escalationGameButton = null!;

    [Field]
    private GameModeButton _trainingArenaGameButton = null!;

    [Field]
    private GameModeButton _arcadeGameButton = null!;

    [Field]
    private GameModeButton _rankedGameButton = null!;

    [Field]
    private GameModeButton _defuseGameButton = null!;

    [Field]
    private GameModeButton _deathmatchGameButton = null!;

    [Field]
    private GameModeButton _armsraceGameButton = null!;

    /// <summary>The buttons of event modes, collapsed at first. Each object has the name of its mode.</summary>
    [Field]
    private GameModeButton[] _eventGameButtons = [];

    [Field]
    private GameEventModesButton _eventModesButton = null!;

    [Field]
    private ButtonEx _playButton = null!;

    [Field]
    private RankedModeButtonInfo _rankedModeButtonInfo = null!;

    [Field]
    private GameModeDetails _details = null!;

    /// <summary>Names the chosen mode beside the button that confirms it.</summary>
    [Field]
    private Label _choiceText = null!;

    [Field]
    private Label _choiceLevelsText = null!;

    /// <summary>Visible until a mode is chosen.</summary>
    [Field]
    private SceneObject _nothingChosen = null!;

    /// <summary>
    /// Names of the picked maps. The set may stay empty: the play button doesn't depend on it, and
    /// the options then carry an empty array.
    /// </summary>
    private readonly HashSet<string> _selectedLevels = [];
    private Dictionary<string, GameModeButton> _buttons = null!;
    private ViewPool<LevelSelectItemView> _levelViews = null!;
    private ZenkLobby.LobbyType _lobbyType;
    private PlayOptions? _playOptions;
    private Action<PlayOptions?>? _callback;
    /// <summary>
    /// Null until SelectMode accepts a mode. OnPlayClicked relies on the play button being disabled
    /// until then.
    /// </summary>
    private string? _gameMode;

    /// <summary>Opens the choice for a player without a party.</summary>
    public void Open(string title, PlayOptions? playOptions, Action<PlayOptions?> callback) =>
        Open(title, ZenkLobby.LobbyType.Public, playOptions, callback, hideTraining: false);

    /// <param name="title">The text of the button that confirms the choice.</param>
    /// <param name="playOptions">The last choice, which is selected at first.</param>
    /// <param name="callback">Receives null if the player goes back without choosing.</param>
    public void Open(
        string title,
        ZenkLobby.LobbyType lobbyType,
        PlayOptions? playOptions,
        Action<PlayOptions?> callback,
        bool hideTraining
    )
    {
        (_lobbyType, _playOptions, _callback) = (lobbyType, playOptions, callback);
        _playButton.Label!.Text = title;
        // Has to come before Open, since restoring the last choice in OnOpen can enable the button
        // again.
        _playButton.Interactable = false;
        _trainingArenaGameButton.SetVisible(!hideTraining);
        Open();
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _levelViews = new ViewPool<LevelSelectItemView>(_levelSelectItemView, MostLevels);
        _buttons = new()
        {
            [ModeNames.Escalation] = _escalationGameButton,
            [ModeNames.Arcade] = _arcadeGameButton,
            [ModeNames.Training] = _trainingArenaGameButton,
            [ModeNames.RankedDefuse] = _rankedGameButton,
            [ModeNames.Defuse] = _defuseGameButton,
            [ModeNames.DeathMatch] = _deathmatchGameButton,
            [ModeNames.ArmsRace] = _armsraceGameButton,
        };
        // Add throws if two event buttons share a name or if one repeats a mode above, so the
        // names must be unique.
        foreach (var button in _eventGameButtons)
            _buttons.Add(button.Name, button);
        foreach (var (mode, button) in _buttons)
        {
            // A click starts with no maps picked, so clicking the current mode again clears its
            // maps.
            button.Clicked = () => SelectMode(mode, []);
            button.Interactable = LevelCatalog.GetLevels(mode).Length > 0;
        }
        _playButton.Clicked += OnPlayClicked;
    }

    protected override void OnOpen()
    {
        _gameModeLayout.LocalPosition = _gameModeLayout.LocalPosition with { X = 0 };
        // Closing doesn't reset the buttons, so the previous highlight has to go before a choice
        // is restored.
        DeselectAll();
        _details.Hide();
        ShowChoice(canChooseLevels: false);
        if (_playOptions != null)
            SelectMode(_playOptions.GameMode, _playOptions.Levels);
        _rankedModeButtonInfo.Refresh();
    }

    protected override void OnClose()
    {
        _gameMode = null;
        _selectedLevels.Clear();
        _levelViews.HideAll();
        _playOptions = null;
        _callback = null;
    }

    public override void RequestClose()
    {
        // Has to run before closing, because OnClose drops the callback.
        _callback?.Invoke(null);
        base.RequestClose();
    }

    private void OnPlayClicked()
    {
        // The callback and the options are taken before Close, because OnClose empties the fields
        // they come from. The callback runs last, so it can open the overlay again without its new
        // values being cleared.
        var callback = _callback;
        var options = new PlayOptions { GameMode = _gameMode!, Levels = [.. _selectedLevels] };
        Close();
        callback?.Invoke(options);
    }

    private void SelectMode(string mode, string[] levels)
    {
        _selectedLevels.Clear();
        _levelViews.HideAll();
        if (!CanSelectMode(mode))
        {
            // The previous mode stays, on any map.
            ShowChoice(canChooseLevels: false);
            return;
        }
        SetMode(mode);
        _selectedLevels.UnionWith(levels);
        // The list needs at least two maps. Defuse in a public lobby gives an empty array, so no
        // list appears and the details can show a picture. Ranked with five maps gives 5 > 1, so
        // the list appears. A single map leaves nothing to choose.
        var choice = CanChooseLevels(mode) ? LevelCatalog.GetLevels(mode) : [];
        if (choice.Length > 1)
            ShowLevels(choice);
        _details.ShowMode(mode, canChooseLevels: choice.Length > 1);
        ShowChoice(canChooseLevels: choice.Length > 1);
    }

    /// <summary>Public matches choose the map themselves, so that players find each other sooner.</summary>
    private bool CanChooseLevels(string mode) => mode == ModeNames.RankedDefuse || _lobbyType != ZenkLobby.LobbyType.Public;

    /// <summary>
    /// Modes other than ranked pass at once. For ranked, the pattern also fails if Instance is
    /// null, so a missing profile counts as locked.
    /// </summary>
    private static bool CanSelectMode(string mode) =>
        mode != ModeNames.RankedDefuse || RankedProfileManager.Instance is { IsNowBeforeLimit: false, IsRankedUnlocked: true };

    private void SetMode(string mode)
    {
        _gameMode = mode;
        DeselectAll();
        // An empty mode name can be set but not played.
        _playButton.Interactable = mode.Length > 0;
        // A restored mode may have no button here. It is then selected without a highlight.
        if (_buttons.TryGetValue(mode, out var button))
            button.SetSelected(true);
        // The highlighted button would otherwise stay out of sight in a collapsed list.
        if (Array.Exists(_eventGameButtons, button => button.Name == mode))
            _eventModesButton.Expand();
    }

    private void DeselectAll()
    {
        foreach (var button in _buttons.Values)
            button.SetSelected(false);
    }

    private void ShowLevels(LevelDefinition[] levels)
    {
        _levelViews.ResetCounter();
        // Take stops at the number of views in the pool, so maps beyond it aren't offered. Maps
        // restored from the last choice start out selected.
        foreach (var level in levels.Take(_levelViews.Size))
            _levelViews.Get().Bind(level, _selectedLevels.Contains(level.Name), isSelected => Choose(level.Name, isSelected));
        _levelViews.HideUnused();
    }

    private void Choose(string level, bool isSelected)
    {
        if (isSelected)
            _selectedLevels.Add(level);
        else
            _selectedLevels.Remove(level);
        ShowChoice(canChooseLevels: true);
    }

    private void ShowChoice(bool canChooseLevels)
    {
        _nothingChosen.SetActive(_gameMode == null);
        _choiceText.Text = _gameMode == null ? "" : GameModeLoader.GetGameModeName(_gameMode);
        _choiceLevelsText.SceneObject.SetActive(canChooseLevels);
        _choiceLevelsText.Text =
            _selectedLevels.Count == 0
                ? Texts.Get("Play/ChooseLevels")
                : string.Join(", ", LevelCatalog.GetLevels([.. _selectedLevels]).Select(level => level.DisplayName));
    }
}
