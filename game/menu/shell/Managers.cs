using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Main;

/// <summary>
/// Which managers there are, and how long each lives:
/// <list type="bullet">
/// <item>those that hold a player's data live until the player signs out, through all menus and matches;</item>
/// <item>those that belong to the device live as long as the game;</item>
/// <item>whatever holds a widget lives in the scene "Main" and ends with it.</item>
/// </list>
/// All are made here when they are missing, in this order, once the player has signed in.
/// </summary>
internal static class Managers
{
    private static readonly PerApp<List<Component>> _players = new(() => []);

    /// <param name="first">For the first time since the program began.</param>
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
        Regions.Initialize();
        Menu<RankedMatchmakingController>();
        Menu<MatchmakingController>();
    }

    private static void Menu<T>()
        where T : Singleton<T>
    {
        if (!Singleton<T>.HasInstance)
            Singleton<T>.Create();
    }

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

    /// <summary>The next player begins with managers of their own.</summary>
    public static void DestroyPlayers()
    {
        foreach (var manager in _players.Value)
            if (manager != null)
                EngineObject.DestroyNow(manager.SceneObject);
        _players.Value.Clear();
    }
}
