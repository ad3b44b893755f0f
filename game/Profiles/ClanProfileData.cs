/*
 * Carries a clan, its members and its statistics together to the listeners of ProfileLoaded; a
 * null part throws during construction, so no listener gets a partial profile.
 */
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>The data for a clan's profile.</summary>
public sealed class ClanProfileData(ZenkClan clan, ZenkClanMembers members, ZenkClanStats stats)
{
    public ZenkClan Clan { get; } = clan ?? throw new ArgumentNullException(nameof(clan));
    public ZenkClanMembers Members { get; } = members ?? throw new ArgumentNullException(nameof(members));
    public ZenkClanStats Stats { get; } = stats ?? throw new ArgumentNullException(nameof(stats));
}
