/*
 * Sends a player without a clan on to creating or finding one; the tab itself loads nothing when
 * it opens.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>Shown to players without a clan. They can create or find one here.</summary>
public sealed class NoneClanTabController : TabController<NoneClanTabController>
{
    [Field]
    private Button _createClanButton = null!;

    [Field]
    private Button _findClanButton = null!;

    [Field]
    private ClanCreateController _clanCreateController = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _createClanButton.Clicked += _clanCreateController.OpenForCreate;
        // The instance is read at the click, so it isn't needed when this tab is initialized.
        _findClanButton.Clicked += () => ClanController.Instance!.SelectFindClanTab();
    }

    protected override void OnOpen() { }

    protected override void OnClose() { }
}
