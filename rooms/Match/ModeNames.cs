/*
 * Holds the mode names as plain strings, which rooms carry in their GameMode property, and decides
 * which of them make a public room a ranked match.
 */
namespace Korvanth.Rooms.Match;

/// <summary>The names of the game modes in rooms, parties, statistics and challenges. The game's files of modes have the same names.</summary>
public static class ModeNames
{
    public const string Defuse = "Defuse";
    public const string RankedDefuse = "RankedDefuse";
    /// <summary>
    /// Also ranked, but with this mode RankedMatch loads clan statistics too and records a clan
    /// battle.
    /// </summary>
    public const string ClanRankedDefuse = "ClanRankedDefuse";
    public const string DeathMatch = "DeathMatch";
    public const string ArmsRace = "ArmsRace";
    public const string Escalation = "Escalation";
    public const string Arcade = "Arcade";
    public const string Training = "Training";
    public const string SniperDuel = "SniperDuel";
    public const string GiftHunt = "GiftHunt";
    public const string SpiritOfChristmas = "SpiritOfChristmas";
    public const string KingOfTheHill = "KingOfTheHill";
    public const string CaptureTheFlag = "CaptureTheFlag";
    public const string PumpkinMayhem = "PumpkinMayhem";
    public const string WinterHat = "WinterHat";

    /// <summary>
    /// Constants don't enter this list by themselves, so a new mode must be added here too.
    /// </summary>
    public static readonly IReadOnlyList<string> All =
    [
        Defuse,
        RankedDefuse,
        ClanRankedDefuse,
        DeathMatch,
        ArmsRace,
        Escalation,
        Arcade,
        Training,
        SniperDuel,
        GiftHunt,
        SpiritOfChristmas,
        KingOfTheHill,
        CaptureTheFlag,
        PumpkinMayhem,
        WinterHat,
    ];

    /// <summary>
    /// The comparison is exact, so "rankeddefuse" is not ranked, nor is the empty text that
    /// MatchRules.Mode returns for a room without a mode.
    /// </summary>
    public static bool IsRanked(string mode) => mode is RankedDefuse or ClanRankedDefuse;
}
