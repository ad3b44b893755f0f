/*
 * Offers the player up to three cards with weapon sets and reports the chosen one to a handler.
 * Show stores the sets, the optional bonus and the handler before it opens the screen, and OnOpen
 * then fills one pooled card for each choice. A click and a number key both end in the card's
 * Select, which leads back to OnCardSelected.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>Lets players choose their weapons for the round.</summary>
public sealed class LoadoutSelectHud : Hud<LoadoutSelectHud>
{
    /// <summary>Two normal sets and the one for the MVP.</summary>
    private const int MostCards = 3;

    [Field]
    private Label _titleText = null!;

    [Field]
    private Label _selectLoadoutText = null!;

    [Field]
    private LoadoutView _card = null!;

    private ViewPool<LoadoutView> _cards = null!;
    private LoadoutDefinition[] _loadouts = [];
    private MvpBonus? _bonus;
    private Action<LoadoutDefinition, MvpBonus?>? _handler;

    public override void Initialize()
    {
        base.Initialize();
        _cards = new ViewPool<LoadoutView>(_card, MostCards);
        foreach (var (i, card) in _cards.Views.Index())
        {
            card.OnSelected = OnCardSelected;
            card.SetKey(i + 1);
        }
    }

    public void Show(string title, LoadoutDefinition[] loadouts, MvpBonus? bonus, Action<LoadoutDefinition, MvpBonus?> handler)
    {
        (_loadouts, _bonus, _handler) = (loadouts, bonus, handler);
        _titleText.Text = title.ToUpper();
        _selectLoadoutText.Text = Texts.Get("Alert/ChooseLoadout").ToUpper();
        Open();
    }

    protected override void OnOpen()
    {
        _cards.ResetCounter();
        foreach (var loadout in _loadouts)
            _cards.Get().SetLoadout(loadout);
        if (_bonus != null)
            _cards.Get().SetBonus(_bonus);
        _cards.HideUnused();
    }

    protected override void OnFrame()
    {
        // The card labelled 3 has index 2. With two sets and no bonus the counter is 2, so that
        // key is ignored instead of choosing an unused card.
        if (IsOpened && Keys.DownRow() is var i and >= 0 && i < _cards.Counter)
            _cards.Views[i].Select();
    }

    protected override void OnClose() => (_loadouts, _handler) = ([], null);

    private void OnCardSelected(LoadoutDefinition loadout, MvpBonus? bonus)
    {
        // The handler must run before Close, because OnClose sets it to null.
        _handler?.Invoke(loadout, bonus);
        Close();
        SoundManager.Instance.PlayClick();
    }
}
