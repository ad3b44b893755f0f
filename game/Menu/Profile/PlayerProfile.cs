/*
 * Pairs a player with their statistics, and throws ArgumentNullException on construction if either
 * is null, so readers need no check.
 */
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>A player with their statistics.</summary>
public sealed class PlayerProfile(ZenkPlayer player, ZenkPlayerStats stats)
{
    public ZenkPlayer Player { get; } = player ?? throw new ArgumentNullException(nameof(player));
    public ZenkPlayerStats Stats { get; } = stats ?? throw new ArgumentNullException(nameof(stats));
}
