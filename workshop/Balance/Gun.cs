namespace Korvanth.Workshop.Balance;

/// <summary>One gun's row in the balance table, and the values that follow from it.</summary>
public sealed class Gun
{
    /// <summary>The gun's name in code and content.</summary>
    public string Id = "";

    /// <summary>The only team that may buy it; None for both.</summary>
    public string Team = "None";

    /// <summary>The gun's class. Values that are not in this row come from it: "Rifle" means Guns/Rifle.</summary>
    public string Kind = "Rifle";

    /// <summary>Money for one in the buy menu.</summary>
    public int Price;

    /// <summary>Money for each kill.</summary>
    public int Reward;

    /// <summary>Rounds per minute.</summary>
    public int Rate;

    /// <summary>Rounds in a full magazine.</summary>
    public int Magazine;

    /// <summary>Spare rounds that are bought with the gun, besides the full magazine.</summary>
    public int Reserve;

    /// <summary>Damage of a hit on the chest at close range.</summary>
    public int Damage;

    /// <summary>The damage of a hit on the head, as a multiple of the damage to the chest.</summary>
    public float Head;

    /// <summary>The share of the damage that is left at 50 m.</summary>
    public float At50;

    /// <summary>The percentage of the damage that passes armour.</summary>
    public float Armour;

    /// <summary>The penetration power: how much wall a bullet can pass.</summary>
    public int Power;

    /// <summary>The player's speed with this gun. 250 means <see cref="Run"/>.</summary>
    public int Speed;

    /// <summary>Pellets per shell, or 0 for guns that fire bullets.</summary>
    public int Pellets;

    /// <summary>The recoil pattern of continuous fire: Hook, Snake, Knot or Lift.</summary>
    public string Pattern = "Hook";

    /// <summary>How far the recoil pattern climbs, in degrees.</summary>
    public float Climb;

    /// <summary>How far the recoil pattern swings to each side, in degrees.</summary>
    public float Swing;

    /// <summary>Seconds until the aim has recovered from the recoil.</summary>
    public float Calm;

    /// <summary>Spread in degrees while the player stands.</summary>
    public float Still;

    /// <summary>Spread in degrees at full speed.</summary>
    public float Moving;

    /// <summary>Spread in degrees in the air.</summary>
    public float Jump;

    /// <summary>Degrees that continuous fire adds to the spread. For shotguns, the cone of the pellets.</summary>
    public float Bloom;

    /// <summary>What players aim through: Default, CollimatorSight or SniperScope.</summary>
    public string Sight = "Default";

    /// <summary>The spread while aiming, as a share of the normal spread.</summary>
    public float Aimed = 1;

    /// <summary>Spread in degrees at full speed while aiming through a scope.</summary>
    public float AimedMoving;

    /// <summary>Seconds to change the magazine, or to load a single shell.</summary>
    public float Reload;

    /// <summary>Seconds until the gun is ready after it was taken out.</summary>
    public float Draw;

    // The remaining values replace those of the gun's class. Empty or 0 keeps the value of the class.

    /// <summary>What happens while the trigger stays pressed.</summary>
    public string Trigger = "";

    /// <summary>The look of the muzzle flash.</summary>
    public string Flash = "";

    /// <summary>The look of a bullet's tracer.</summary>
    public string Trace = "";

    /// <summary>The push that a hit gives to a dead body.</summary>
    public int Push;

    /// <summary>Metres per second at a speed of 250.</summary>
    public const float Run = 4.8f;

    public float Interval => 60f / Rate;
    public bool Scoped => Sight == "SniperScope";
    public int HeadDamage => (int)MathF.Round(Damage * Head);
    public int Stomach => (int)MathF.Round(Damage * (Pellets > 0 ? 1 : 1.25f));
    public int Legs => (int)MathF.Round(Damage * .75f);

    /// <summary>Shown in the buy menu, from 0 to 100.</summary>
    public int Steadiness => Math.Clamp((int)(100 - Climb * 7 - Swing * 14), 5, 95);
    public int Range => Math.Clamp((int)(HeadRadius / MathF.Tan((Scoped ? .12f : Still * Aimed + .05f) * Maths.DegToRad)), 4, 90);

    private const float HeadRadius = .125f;

    /// <summary>The pellets of a shell in two rings, a third of them in the inner one. Each radius is a share of the whole cone.</summary>
    public IEnumerable<(int Pellets, float Radius)> Rings => Pellets > 0 ? [(Pellets / 3, .45f), (Pellets - Pellets / 3, 1)] : [];

    private Curve? _far,
        _still,
        _hip,
        _up,
        _side,
        _calm,
        _back,
        _bloom;

    // The share of the damage by distance. Shotguns lose damage at once, others after 8 m.
    public Curve Far =>
        _far ??= Curve.Parse(
            Pellets > 0
                ? "0:1 .06:1 .1:.84 .16:.5 .25:.22 .5:" + Text(At50) + " 1:0"
                : $"0:1 .08:1 .5:{Text(At50)} 1:{Text(At50 * At50)} 10:{Text(At50 * At50 * .8f)}"
        );

    // The spread by speed. Creeping adds nothing, walking a third, running everything.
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

    /// <summary>The muzzle rises at a constant speed during a shot.</summary>
    public Curve Lifting { get; } = Curve.Lines((0, 0), (1, 1));
    public Curve Back => _back ??= Curve.Parse("0:1 .15:.94 .5:.42 .8:.08 1:0");
    public Curve Random =>
        _bloom ??= Curve.Parse(
            Pellets > 0
                ? $"0:{Text(Bloom)} 2:{Text(Bloom)}"
                : $"0:0 .1:{Text(Bloom * .25f)} .35:{Text(Bloom * .8f)} 1:{Text(Bloom)} 2:{Text(Bloom)}"
        );

    /// <summary>Seconds in which the sights rise after a shot. Never longer than the time between two shots.</summary>
    public float Rise => MathF.Min(Interval, .1f);

    private static string Text(float value) => value.ToString("0.###", System.Globalization.CultureInfo.InvariantCulture);
}
