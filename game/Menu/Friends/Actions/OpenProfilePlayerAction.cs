/*
 * Offers the profile of other players in a match, but not of the local one. Execute opens the
 * pause screen first, because MenuPausePages puts the profile page into its content.
 */
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Actions;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>Opens the profile of a player in the match.</summary>
public sealed class OpenProfilePlayerAction : IPlayerAction
{
    public PlayerActionId Id => PlayerActionId.OpenProfile;

    public string LocalizedText => Texts.Get("Profile/Title");

    public bool IsAvailable(PhotonPlayer player) => !player.IsLocal && ZenkPlayerApi.IsInitialized;

    public Task Execute(PhotonPlayer player)
    {
        MenuActionScreens.ShowPauseScreen();
        return AsyncDialogs.AsyncComplete(ProfileManager.Instance.ShowPlayerProfileAsync(player.UserId!));
    }
}
