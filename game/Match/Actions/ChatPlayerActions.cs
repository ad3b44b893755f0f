/*
 * Mutes and unmutes a player through ChatManager; the two actions test the same mute state in
 * opposite ways, so only one of them is available for a player at a time.
 */
using Korvanth.Zenk.Actions;

namespace Korvanth.Vashmere.Match;

/// <summary>Hides the player's messages.</summary>
public sealed class MutePlayerAction : IPlayerAction
{
    public PlayerActionId Id => PlayerActionId.Mute;
    public string LocalizedText => Texts.Get("GamePlayerActions/Mute");

    public bool IsAvailable(PhotonPlayer player) => !ChatManager.Instance.IsMuted(player);

    public Task Execute(PhotonPlayer player)
    {
        ChatManager.Instance.Mute(player);
        // The work is already done here, so a caller that awaits it continues at once.
        return Task.CompletedTask;
    }
}

public sealed class UnmutePlayerAction : IPlayerAction
{
    public PlayerActionId Id => PlayerActionId.Unmute;
    public string LocalizedText => Texts.Get("GamePlayerActions/Unmute");

    public bool IsAvailable(PhotonPlayer player) => ChatManager.Instance.IsMuted(player);

    public Task Execute(PhotonPlayer player)
    {
        ChatManager.Instance.Unmute(player);
        return Task.CompletedTask;
    }
}
