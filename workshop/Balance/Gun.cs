namespace Korvanth.Workshop.Balance;

/// <summary>One gun's line in the balance table, and everything that follows from it.</summary>
public sealed class Gun
{
    /// <summary>The gun's name in code and content.</summary>
    public string Id = "";

    /// <summary>The only team that may buy it; None for both.</summary>
    public string Team = "None";

    /// <summary>Whose share it has of everything that does not stand here: "Rifle" means Guns/Rifle.</summary>
    public string Kind = "Rifle";

    /// <summary>Money for one in the buy menu.</summary>
    public int Price;

    /// <summary>For each kill.</summary>
    public int Reward;

    /// <summary>Rounds a minute.</summary>
    public int Rate;

    /// <summary>Rounds in a full magazine.</summary>
    public int Magazine;

    /// <summary>Rounds that come with it besides those in the magazine.</summary>
    public int Reserve;

    /// <summary>To the chest.</summary>
    public int Damage;

    /// <summary>Times that at the head.</summary>
    public float Head;

    /// <summary>Share of the damage that is left at 50 m.</summary>
    public float At50;

    /// <summary>Percent that passes armour.</summary>
    public float Armour;

    /// <summary>What it may lose in walls.</summary>
    public int Power;

    /// <summary>250 is <see cref="Run"/>.</summary>
    public int Speed;

    /// <summary>Pellets in one shell; 0 for guns that fire bullets.</summary>
    public int Pellets;

    /// <summary>The way in which long fire climbs.</summary>
    public string Pattern = "Hook";

    /// <summary>Degrees up at the end of the pattern.</summary>
    public float Climb;

    /// <summary>Degrees to each side.</summary>
    public float Swing;

    /// <summary>Seconds until the aim is back.</summary>
    public float Calm;

    /// <summary>Spread in degrees: standing, at full speed, in the air.</summary>
    public float Still;

    /// <summary>Spread in degrees at full speed.</summary>
    public float Moving;

    /// <summary>Spread in degrees in the air.</summary>
    public float Jump;

    /// <summary>What long fire adds to the spread; for shotguns the cone of pellets.</summary>
    public float Bloom;

    /// <summary>What players aim through: Default, CollimatorSight or SniperScope.</summary>
    public string Sight = "Default";

    /// <summary>Share of the spread through the sight.</summary>
    public float Aimed = 1;

    /// <summary>Spread at full speed through a scope.</summary>
    public float AimedMoving;

    /// <summary>Seconds for a magazine, or for a single shell.</summary>
    public float Reload;

    /// <summary>Seconds until it is ready.</summary>
    public float Draw;

    // In what else a gun may differ from its kind; empty or 0 where it does not.

    /// <summary>What happens while the trigger stays pressed.</summary>
    public string Trigger = "";

    /// <summary>How the flash at the muzzle looks.</summary>
    public string Flash = "";

    /// <summary>How the line of a flying bullet looks.</summary>
    public string Trace = "";

    /// <summary>The push given to a body.</summary>
    public int Push;

    /// <summary>Metres a second at a movement rate of 250.</summary>
    public const float Run = 4.8f;

    public float Interval => 60f / Rate;
    public bool Scoped => Sight == "SniperScope";
    public int HeadDamage => (int)MathF.Round(Damage * Head);
    public int Stomach => (int)MathF.Round(Damage * (Pellets > 0 ? 1 : 1.25f));
    public int Legs => (int)MathF.Round(Damage * .75f);

    /// <summary>For those who choose a gun: from 0 to 100, and the metres at which half of all shots meet a head.</summary>
    public int Steadiness => Math.Clamp((int)(100 - Climb * 7 - Swing * 14), 5, 95);
    public int Range => Math.Clamp((int)(HeadRadius / MathF.Tan((Scoped ? .12f : Still * Aimed + .05f) * Maths.DegToRad)), 4, 90);

    private const float HeadRadius = .125f;

    /// <summary>A shell's pellets in two rings: a third of them near the middle. Radii are shares of the whole cone.</summary>
    public IEnumerable<(int Pellets, float Radius)> Rings => Pellets > 0 ? [(Pellets / 3, .45f), (Pellets - Pellets / 3, 1)] : [];

    private Curve? _far,
        _still,
        _hip,
        _up,
        _side,
        _calm,
        _back,
        _bloom;

    // Full damage up to 8 m, then falling; shotguns fall at once.
    public Curve Far =>
        _far ??= Curve.Parse(
            Pellets > 0
                ? "0:1 .06:1 .1:.84 .16:.5 .25:.22 .5:" + Text(At50) + " 1:0"
                : $"0:1 .08:1 .5:{Text(At50)} 1:{Text(At50 * At50)} 10:{Text(At50 * At50 * .8f)}"
        );

    // Creeping costs nothing, walking a third, running all.
    private static string Spread(float still, float moving) =>
        $"0:{Text(still)} .8:{Text(still)} 1.7:{Text(still + (moving - still) * .33f)} {Text(Run)}:{Text(moving)}";

    public Curve Accuracy => _still ??= Curve.Parse(Spread(Scoped ? Aimed : Still, Scoped ? AimedMoving : Moving));
    public Curve NoAim => _hip ??= Curve.Parse(Spread(Still, Moving));

    public Curve Up =>
        _up ??= Curve.Parse(
            Pattern == "Lift"
                ? "0:0 .1:.3 .3:.72 .6:.95 1:1 2:1"
                : "0:0 .034:.05 .1:.27 .2:.62 .3:.85 .4:.96 .5:1 .65:.93 .8:.99 1:.92 1.3:1 1.6:.92 2:.98"
        );
    public Curve Across =>
        _side ??= Curve.Parse(
            Pattern switch
            {
                "Hook" => "0:0 .12:0 .2:.12 .3:-.35 .42:-.8 .5:-.4 .62:.6 .76:1 .86:.5 1:-.5 1.25:-1 1.5:.4 1.75:1 2:-.4",
                "Snake" => "0:0 .1:.05 .2:.3 .32:.7 .42:.3 .55:-.6 .7:-1 .82:-.3 1:.6 1.25:1 1.5:-.4 1.75:-1 2:.4",
                "Knot" => "0:0 .1:.2 .2:.6 .32:-.4 .45:-.8 .6:.5 .75:.9 .9:-.5 1:-.2 1.3:.8 1.6:-.8 2:0",
                _ => "0:0 .2:.3 .4:-.4 .6:.6 .8:-.7 1:.4 1.5:-.4 2:.4",
            }
        );
    public Curve CalmBy => _calm ??= Curve.Parse("0:.5 .3:1 1:1.2 2:1.2");

    /// <summary>A shot lifts the gun evenly.</summary>
    public Curve Lifting { get; } = Curve.Lines((0, 0), (1, 1));
    public Curve Back => _back ??= Curve.Parse("0:1 .15:.94 .5:.42 .8:.08 1:0");
    public Curve Random =>
        _bloom ??= Curve.Parse(
            Pellets > 0
                ? $"0:{Text(Bloom)} 2:{Text(Bloom)}"
                : $"0:0 .1:{Text(Bloom * .25f)} .35:{Text(Bloom * .8f)} 1:{Text(Bloom)} 2:{Text(Bloom)}"
        );

    /// <summary>While the sights rise; never longer than one shot.</summary>
    public float Rise => MathF.Min(Interval, .1f);

    private static string Text(float value) => value.ToString("0.###", System.Globalization.CultureInfo.InvariantCulture);
}
