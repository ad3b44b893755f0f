using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.Main.Friends;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Main.Profile;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main;

/// <summary>The tab bar at the left side of the menu.</summary>
public sealed class Sidebar : TabBar
{
    [Field]
    private TabButton _playButton = null!;

    [Field]
    private TabButton _profileButton = null!;

    [Field]
    private TabButton _inventoryButton = null!;

    [Field]
    private TabButton _clanButton = null!;

    [Field]
    private TabButton _friendsButton = null!;

    [Field]
    private TabButton _settingsButton = null!;

    [Field]
    private TabButton _messagesButton = null!;

    public void AddPlayTab(PlayController tab) => Add(_playButton, tab);

    public void AddProfileTab(ProfileController tab) => Add(_profileButton, tab);

    public void AddInventoryTab(InventoryController tab) => Add(_inventoryButton, tab);

    public void AddClanTab(ClanController tab) => Add(_clanButton, tab);

    public void AddFriendsTab(FriendsController tab) => Add(_friendsButton, tab);

    public void AddSettingsTab(SettingsController tab) => Add(_settingsButton, tab);

    public void AddMessagesTab(ChatController tab) => Add(_messagesButton, tab);

    /// <summary>Loads the data of all open pages again. The player stays on the page and in the conversation they were in.</summary>
    public void ReloadPages()
    {
        // Settings load nothing, and the player may have changed some that are not applied yet.
        if (CurrentTab is { } tab and not SettingsController)
            Reopen(tab);
        foreach (var overlay in Overlays.OfType<IReloadable>().ToArray())
            overlay.Reload();
    }

    private void Reopen(ITabController tab)
    {
        var pages = ((Component)tab)
            .GetComponentsInChildren<TabBar>()
            .Where(bar => bar.CurrentTab != null)
            // The outer page comes first, because opening it resets the pages inside.
            .OrderBy(DepthOf)
            .Select(bar => (Bar: bar, Page: bar.CurrentTab!))
            .ToArray();
        tab.Close();
        tab.Open();
        foreach (var (bar, page) in pages)
            if (bar.SceneObject.Active && bar.CurrentTab != page && bar.IsTabButtonVisible(page))
                bar.Select(page);
        if (TopOverlay != null)
            tab.SetVisible(false);
    }

    private static int DepthOf(Component part)
    {
        var depth = 0;
        for (var at = part.Transform.Parent; at != null; at = at.Parent)
            depth++;
        return depth;
    }
}
