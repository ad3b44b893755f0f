/*
 * Sets up a few widgets with sample data and adds menu items that try them out. OnStarted fills
 * the weapon pages and the mode field, hides the vote and registers the actions, whose state lives
 * in the widgets and in the colour index. The countdown dialog gets its content from
 * CountdownContent, which closes it when the time is up. The weapon pages draw their cells from
 * WeaponPages, which delivers names page by page after a delay.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Pause;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tools;

/// <summary>Parts of screens that no screen of the game needs at present, ready to be tried and taken.</summary>
public sealed class WidgetGallery : Component
{
    private const float FadeSeconds = 0.5f;
    private static readonly Color[] _colors = [Color.White, new(1, 0.7f, 0.2f), new(0.3f, 0.7f, 1)];

    [Field]
    private PauseView _menu = null!;

    [Field]
    private WeaponPagesView _pages = null!;

    [Field]
    private VotingView _voting = null!;

    [Field]
    private CanvasWithBackground _background = null!;

    [Field]
    private TextEx _title = null!;

    [Field]
    private GameModeField _statistics = null!;

    /// <summary>The side bar fills what it leaves free.</summary>
    [Field]
    private CanvasRect _content = null!;

    [Field]
    private float _narrow = 1200;

    [Field]
    private CountdownContent _countdown = null!;

    private int _color;

    protected override void OnStarted()
    {
        _pages.SetSource(new WeaponPages());
        _pages.Reload();
        _statistics.SetOptions([StatsFilter.CompetitiveMode, StatsFilter.CommonMode]);
        _statistics.SetValue(StatsFilter.CompetitiveMode);
        _voting.Init();
        // The vote stays hidden until its menu item shows it.
        _voting.Hide();
        var menu = _menu.CurrentMenu;
        // Has to be read before the first toggle, because the width item compares with it and
        // returns to it.
        var wide = _content.Rect.Width;
        menu.AddItem("Another width", () => _content.SetWidth(_content.Rect.Width < wide ? wide : _narrow));
        // The index grows before it is used, so the first click picks the second colour, the next
        // one the third, and then 3 % 3 = 0 returns to white.
        menu.AddItem("Another colour", () => _title.CrossFadeColor(_colors[++_color % _colors.Length], FadeSeconds));
        menu.AddItem("Background on or off", () => _background.Enabled = !_background.Enabled);
        menu.AddItem("Start a vote", _voting.Show);
        menu.AddItem("A dialog that closes itself", ShowCountdown);
    }

    private void ShowCountdown()
    {
        var dialog = Dialogs.Show("Dialog", "Closes without an answer in", Dialogs.Ok);
        dialog.AddContent(_countdown);
        // The answer is ignored, since the dialog has nothing to decide.
        dialog.ShowWithCallback(_ => { });
    }
}

/// <summary>Counts down and then closes its dialog.</summary>
public sealed class CountdownContent : DialogContent
{
    [Field]
    private Label _text = null!;

    /// <summary>In seconds.</summary>
    [Field]
    private float _duration = 5;

    private float _end;

    /// <summary>
    /// The countdown starts when the dialog is set, not when the component is created, so the same
    /// content gets its full duration each time it is given to a dialog.
    /// </summary>
    public override void SetDialog(Dialog dialog)
    {
        base.SetDialog(dialog);
        // Unscaled time keeps the countdown running while the game time is slowed or stopped.
        // OnFrame has to use the same clock.
        _end = Time.UnscaledNow + _duration;
    }

    protected override void OnFrame()
    {
        var left = _end - Time.UnscaledNow;
        // Rounds up, so 4.2 seconds left are shown as "5 s" and "1 s" stays until the end.
        _text.Text = $"{MathF.Ceiling(left)} s";
        if (left <= 0)
            Dialog!.Hide();
    }
}

/// <summary>All weapons in pages, which come one after the other.</summary>
public sealed class WeaponPagesView : PagingSlideView<TextView, string>
{
    private static readonly Log _log = Log.GetLogger(nameof(WeaponPagesView));

    protected override void UpdateCell(TextView view, string item) => view.SetText(item);

    protected override void OnCellClicked(TextView view, string item, PointerEvent e) => _log.Info(item);
}

/// <summary>Takes its time, like a backend.</summary>
internal sealed class WeaponPages : IAsyncPagedDataSource<string>
{
    private static readonly TimeSpan _delay = TimeSpan.FromSeconds(0.3);
    /// <summary>
    /// Read once when the source is created, so the count and all pages come from the same list.
    /// </summary>
    private readonly string[] _names = [.. WeaponResources.LoadAllBaseParameters().Select(weapon => weapon.DisplayName)];

    public Task<int> LoadCount() => Task.FromResult(_names.Length);

    public async Task<string[]> Load(int page, int size)
    {
        await Task.Delay(_delay, App.Current.Clock);
        // Pages count from 0: page 2 with a size of 10 skips 20 names. The last page may be
        // shorter, and a page past the end is empty.
        return [.. _names.Skip(page * size).Take(size)];
    }
}
