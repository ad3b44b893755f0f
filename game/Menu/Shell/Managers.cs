using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Lobby;
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Main;

/// <summary>
/// Creates all managers of the menu, in the order in which they need each other, and knows how long each lives:
/// <list type="bullet">
/// <item>managers that hold a player's data live until the player signs out, through all menus and matches;</item>
/// <item>managers that belong to the device live as long as the process;</item>
/// <item>managers that hold widgets live as long as the scene "Main".</item>
/// </list>
/// </summary>
internal static class Managers
{
    private static readonly PerApp<List<Component>> _players = new(() => []);

    /// <summary>Creates the managers that are missing. The player has to be signed in.</summary>
    /// <param name="first">True only once in the life of the process.</param>
    public static void Create(bool first)
    {
        Device<AnalyticsManager>();
        SoundManager.Instance.StartMenuMusic(first);
        Player<SettingsManager>();
        VideoSettingsManager.Instance.UseNativeResolution();
        Player<InventoryManager>();
        Device<VideoAdsManager>();
        Player<SpecialOfferManager>();
        InAppManager.Instance.Initialize();
        Player<ProfileManager>();
        Player<RankedProfileManager>();
        Player<ClanProfileManager>();
        Player<ClanRankedProfileManager>();
        Player<RateGameManager>();
        Player<GameEventManager>();
        Player<PartyKeeper>();
        Regions.Initialize();
        Menu<RankedMatchmakingController>();
        Menu<MatchmakingController>();
    }

    private static void Menu<T>()
        where T : Singleton<T> => Singleton<T>.EnsureCreated();

    private static void Device<T>()
        where T : Singleton<T>
    {
        Menu<T>();
        Singleton<T>.Instance.SceneObject.KeepAcrossScenes();
    }

    private static void Player<T>()
        where T : Singleton<T>
    {
        Device<T>();
        if (!_players.Value.Contains(Singleton<T>.Instance))
            _players.Value.Add(Singleton<T>.Instance);
    }

    /// <summary>Destroys the managers that hold a player's data, so that the next player gets new ones.</summary>
    public static void DestroyPlayers()
    {
        foreach (var manager in _players.Value)
            if (manager != null)
                EngineObject.DestroyNow(manager.SceneObject);
        _players.Value.Clear();
    }
}
