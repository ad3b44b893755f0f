/*
 * Names who holds or is taking the hill, and gives each team a colour.
 */
namespace Korvanth.Vashmere.Match.KingOfTheHill;

public enum ZoneState
{
    Uncaptured = 0,
    CapturedByCt = 1,
    CapturedByTr = 2,
    CapturingByCt = 3,
    CapturingByTr = 4,
}

public readonly record struct ZoneTeamColor(Color Color, Team Team);
