using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The last three kills.</summary>
public sealed class KillFeedView : FeedView<KillFeedItemView>
{
    protected override int PoolSize => 3;

    /// <param name="assister">The player who assisted the killer, if any.</param>
    /// <param name="penetrated">Whether the shot went through a wall.</param>
    public void AddKill(
        PhotonPlayer killer,
        PhotonPlayer? assister,
        PhotonPlayer victim,
        WeaponParameters weapon,
        bool headshot,
        bool penetrated
    ) => Push().Set(killer, assister, victim, weapon, headshot, penetrated);

    protected override void OnEntryShown(Entry entry) => entry.Line.Show();

    protected override void OnEntryHidden(Entry entry) => entry.Line.Hide();
}
