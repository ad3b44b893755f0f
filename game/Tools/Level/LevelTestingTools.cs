/*
 * Turns button clicks into requests for the level test. What concerns the player, the view or the
 * level is raised as an event that LevelTesting handles, while model detail, sound, network graphs
 * and the FPS counter are changed here directly. OnCreated connects the buttons and builds one
 * item per weapon from a template. Bind makes a button also close the window, which gives the
 * controls back to the player through VisibilityChanged.
 */
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tools;

/// <summary>The tools of the level test: health, weapons, model quality, sound.</summary>
public sealed class LevelTestingTools : View
{
    /// <summary>
    /// An ordinary health value, only too large to be used up in a test: a hit of 1000 takes a
    /// millionth of it.
    /// </summary>
    private const int UnlimitedHealth = 1000000000;
    private const int DefaultHealth = 100;

    /// <summary>Starts a new life with this health.</summary>
    public event Action<int>? RespawnWanted;
    public event Action? ResetWanted;
    public event Action<WeaponId>? WeaponChosen;

    /// <summary>Shows or hides the recoil wall.</summary>
    public event Action? RecoilWallWanted;

    /// <summary>Switches between the first-person view and a free camera.</summary>
    public event Action? ViewChangeWanted;
    public event Action? ValuesWanted;
    public event Action? RaysWanted;

    /// <summary>Shows or removes copies of the player who repeat everything. The value tells whether their animation is exact.</summary>
    public event Action<bool>? CopiesWanted;

    [Field]
    private Button _closeButton = null!;

    [Field]
    private Button _fpsButton = null!;

    [Field]
    private Button _unlimitedHp = null!;

    [Field]
    private Button _defaultHp = null!;

    [Field]
    private Button _fireNonStop = null!;

    [Field]
    private Button _turnVolumeOnOff = null!;

    [Field]
    private Button _reInitButton = null!;

    [Field]
    private Button _recoilWall = null!;

    [Field]
    private Button _view = null!;

    [Field]
    private Button _networkGraphs = null!;

    [Field]
    private Button _values = null!;

    /// <summary>Shows the player's shots.</summary>
    [Field]
    private Button _rays = null!;

    [Field]
    private Button _copies = null!;

    [Field]
    private Button _exactCopies = null!;

    /// <summary>From the highest to the lowest quality.</summary>
    [Field]
    private Button[] _quality = [];

    /// <summary>The template for each weapon.</summary>
    [Field]
    private Button _weaponItem = null!;

    /// <summary>Empty for all weapons.</summary>
    [Field]
    private WeaponId[] _weaponIds = [];

    /// <summary>
    /// Read by LevelTesting at each input, which then counts as firing while this is true. It stays
    /// on after the window closes, until the button is clicked again.
    /// </summary>
    public bool FiresNonStop { get; private set; }

    protected override void OnCreated()
    {
        _closeButton.Clicked += Hide;
        // Connected without Bind, so the window stays open, as it does for the quality buttons
        // below.
        _fpsButton.Clicked += ToggleFpsCounter;
        Bind(_unlimitedHp, () => RespawnWanted?.Invoke(UnlimitedHealth));
        Bind(_defaultHp, () => RespawnWanted?.Invoke(DefaultHealth));
        Bind(_fireNonStop, () => FiresNonStop = !FiresNonStop);
        Bind(_turnVolumeOnOff, ToggleSound);
        Bind(_reInitButton, () => ResetWanted?.Invoke());
        Bind(_recoilWall, () => RecoilWallWanted?.Invoke());
        Bind(_view, () => ViewChangeWanted?.Invoke());
        Bind(_networkGraphs, ToggleNetworkGraphs);
        Bind(_values, () => ValuesWanted?.Invoke());
        Bind(_rays, () => RaysWanted?.Invoke());
        Bind(_copies, () => CopiesWanted?.Invoke(false));
        Bind(_exactCopies, () => CopiesWanted?.Invoke(true));
        for (var i = 0; i < _quality.Length; i++)
        {
            // A copy for each button, because a handler that captured i would see its final value.
            // Button 0 gets High, button 1 the level one below.
            var detail = QualityLvl.High - i;
            _quality[i].Clicked += () => VideoSettingsManager.Instance.SetModelDetail(detail);
        }
        // Evaluated lazily, so the query runs only if the loop below uses it, when no weapons are
        // listed in the field.
        var weapons = WeaponManager
            .Instance.GetAllWeaponParameters()
            .Select(w => w.Id)
            .Where(id => id.IsGun() || id.IsKnife() || id.IsGrenade());
        foreach (var weapon in _weaponIds.Length > 0 ? _weaponIds : weapons)
        {
            var item = Clone(_weaponItem, _weaponItem.Transform.Parent);
            item.GetRequireComponent<PlayerWeaponView>().SetWeapon(WeaponManager.Instance.GetParameters(weapon));
            Bind(item, () => WeaponChosen?.Invoke(weapon));
        }
        // The template goes last, since each item is cloned from it and placed under its parent.
        Destroy(_weaponItem.SceneObject);
    }

    /// <summary>
    /// Acts first and hides afterwards, so the request is handled while the window still blocks the
    /// controls.
    /// </summary>
    private void Bind(Button button, Action act) =>
        button.Clicked += () =>
        {
            act();
            Hide();
        };

    /// <summary>Graphs of the snapshots of all players.</summary>
    private static void ToggleNetworkGraphs()
    {
        // The object in the scene is the only state: if graphs exist they are destroyed, otherwise
        // they are created.
        if (Scenes.FindFirst<PlayerNetworkAnalyzer>() is { } graphs)
            Destroy(graphs.SceneObject);
        else
            Clone(ResourceLoader.Load<SceneObject>("Tools/NetworkGraphs"));
    }

    private static void ToggleFpsCounter()
    {
        var game = GameSettingsManager.Instance;
        game.Settings.IsFpsCounterEnabled = !game.Settings.IsFpsCounterEnabled;
        // The routine runs on the settings manager, so saving does not depend on this window.
        game.StartRoutine(game.Save(game.Settings));
    }

    private static void ToggleSound()
    {
        // The real volume of the bus decides, not a flag. Audible sound is replaced by settings
        // with a master volume of 0; from silence, the manager's own settings are applied.
        var isOn = Audio.GetBus("bus:/").Volume > 0;
        var audio = AudioSettingsManager.Instance;
        audio.Reset(isOn ? new AudioSettings { MasterVolume = 0 } : audio.Settings);
    }
}
