namespace Korvanth.Tools;

/// <summary>The skill of a simulated player. Angles are in degrees.</summary>
internal sealed record Skill(string Name, float Shake, float Control, float Reaction, float Settle)
{
    public static readonly Skill New = new("new", 1.35f, .30f, .40f, .26f),
        Steady = new("steady", .62f, .62f, .29f, .17f),
        Sharp = new("sharp", .34f, .85f, .22f, .12f);
}
