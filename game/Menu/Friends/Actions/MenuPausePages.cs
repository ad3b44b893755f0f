using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.Main.Profile;
using Korvanth.Zenk;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>
/// Adds chats and the profiles of players and clans to the pause screen of a match. Does nothing if the player is not signed in.
/// </summary>
internal sealed class MenuPausePages : IPausePages
{
    public IEnumerator Load(PauseHud pause)
    {
        if (!ZenkPlayerApi.IsInitialized || !ZenkPlayerApi.Instance.IsAuthenticated)
            yield break;
        var loader = PrefabLoader.Instance;
        yield return loader.Load<ChatController>(ChatController.Scene);
        yield return loader.Load<FriendProfileController>(nameof(FriendProfileController));
        yield return loader.Load<ClanProfileController>(nameof(ClanProfileController));
        pause.AddMessages(loader.Take<ChatController>(pause.Content, active: false));
        loader.Take<FriendProfileController>(pause.Content, active: false).Initialize();
        loader.Take<ClanProfileController>(pause.Content, active: false).Initialize();
    }
}
