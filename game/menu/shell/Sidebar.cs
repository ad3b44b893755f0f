/*
 * Ties each page of the menu to its own button in the bar. Whoever builds the menu creates the
 * pages and hands them in through the typed methods, which pass page and button to the inherited
 * tab bar. The buttons stay private, so the pairing is decided only here.
 */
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

    /// <summary>
    /// The parameter type keeps the pairing right: a page of another kind doesn't compile. A new
    /// page needs a button field and a method like this one.
    /// </summary>
    public void AddPlayTab(PlayController tab) => Add(_playButton, tab);

    public void AddProfileTab(ProfileController tab) => Add(_profileButton, tab);

    public void AddInventoryTab(InventoryController tab) => Add(_inventoryButton, tab);

    public void AddClanTab(ClanController tab) => Add(_clanButton, tab);

    public void AddFriendsTab(FriendsController tab) => Add(_friendsButton, tab);

    public void AddSettingsTab(SettingsController tab) => Add(_settingsButton, tab);

    public void AddMessagesTab(ChatController tab) => Add(_messagesButton, tab);
}
