/*
 * Loads the chat and the friend profile one after the other through a temporary loader, then moves
 * both, inactive, under the pause screen's content, where only the chat is registered as messages.
 */
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>Brings messages and other players' profiles into a match. Without an account there are none.</summary>
internal sealed class MenuPausePages : IPausePages
{
    public IEnumerator Load(PauseHud pause)
    {
        // Instance is read only once the API is known to be initialized.
        if (!ZenkPlayerApi.IsInitialized || !ZenkPlayerApi.Instance.IsAuthenticated)
            yield break;
        var loader = new SceneObject(nameof(ScreenLoader)).AddComponent<ScreenLoader>();
        yield return loader.Load<ChatController>("MessagesController");
        yield return loader.Load<FriendProfileController>("FriendProfileController");
        pause.AddMessages(loader.Take<ChatController>(pause.Content, active: false));
        loader.Take<FriendProfileController>(pause.Content, active: false).Initialize();
        // Comes last, because both Take calls still go through the loader.
        EngineObject.Destroy(loader.SceneObject);
    }
}
