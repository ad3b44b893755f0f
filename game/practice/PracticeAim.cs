namespace Korvanth.Vashmere.Practice;

/// <summary>What is to be done in a place.</summary>
internal enum PracticeDeed
{
    Watch,
    Plant,
    Defuse,
}

/// <summary>Where the match needs a practice player, and what for.</summary>
/// <param name="Yaw">Degrees; where an enemy is to be expected.</param>
/// <param name="Sweep">How far he looks to both sides of it.</param>
internal readonly record struct PracticeAim(Vector3 Place, PracticeDeed Deed = PracticeDeed.Watch, float Yaw = 0, float Sweep = 180);
