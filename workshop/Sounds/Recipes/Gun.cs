using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>
/// The sounds of a gun, from one row of numbers. A shot consists of the blast with its echoes, the gas from the barrel, a deep thump, the
/// mechanism, and the echo of the surroundings.
/// </summary>
public sealed class Gun : SoundRecipe
{
    /// <summary>Rounds per minute.</summary>
    public double Rate = 600;

    /// <summary>Whether each shot is an event of its own. Otherwise one event plays while the trigger is held.</summary>
    public bool Single;

    /// <summary>The strength of a round: 0.4 is a small pistol, 1 a rifle, 1.6 a heavy sniper rifle.</summary>
    public double Power = 1;

    /// <summary>The length of the barrel in metres. Long barrels sound lower.</summary>
    public double Barrel = 0.4;

    /// <summary>How loud the crack of a supersonic bullet is.</summary>
    public double Crack = 0.6;

    /// <summary>The frequency in Hz at which the deep thump ends.</summary>
    public double Thump = 62;

    /// <summary>Seconds in which the blast fades to 1/e.</summary>
    public double Body = 0.045;

    /// <summary>How distorted the gas sounds. High for worn and short guns.</summary>
    public double Grit = 0.5;

    /// <summary>The frequency in Hz of the bolt or slide, and how loud it is.</summary>
    public double Metal = 2300,
        Clatter = 0.2;

    /// <summary>How long the shot echoes through the streets. Only the loudest guns have this.</summary>
    public double Roll;

    public bool Silenced;

    public override IReadOnlyList<string> Knows => [SoundParameters.StopBurst, SoundParameters.CriticalAmmo, SoundParameters.ScopeStop];

    public override IEnumerable<SoundEvent> Events()
    {
        var parts = new GunParts(Metal, Power);
        var loud = Silenced ? -9 : 4 * Math.Log2(Math.Max(0.5, Power));
        yield return Burst(
            "/Shot",
            "Shot",
            new Layer(5, Shot) { Level = loud },
            new Layer(3, parts.Hollow) { Level = -13 }.When(SoundParameters.CriticalAmmo, 1)
        );
        var around = Silenced ? loud - 5 : loud;
        yield return Burst(
            "/ShotAround",
            "ShotAround",
            new Layer(3, Near)
            {
                Level = around,
                By = SoundParameters.Distance,
                Gain = Curve.Lines((0, 1), (18, 1), (55, 0)),
            },
            new Layer(2, Far)
            {
                Level = around - 3,
                By = SoundParameters.Distance,
                Gain = Curve.Lines((12, 0), (50, 1)),
            }
        );
        if (!Single)
            yield return Burst("/Shells", "Shells", new Layer(4, parts.Shell));

        foreach (
            var (name, make) in new (string, Func<Dice, Wave>)[]
            {
                ("/MagazineOut", parts.MagazineOut),
                ("/MagazineIn", parts.MagazineIn),
                ("/BoltBack", parts.BoltBack),
                ("/BoltHome", parts.BoltHome),
                ("/Draw", parts.Draw),
                ("/Empty", parts.Empty),
            }
        )
        foreach (var sound in Pair(name, "Handling", 2, make))
            yield return sound;

        Layer[] aim =
        [
            new Layer(2, parts.Aim).When(SoundParameters.ScopeStop, 0),
            new Layer(2, parts.Lower) { Level = -3 }.When(SoundParameters.ScopeStop, 1),
        ];
        yield return new(Path + "/Aim", "Handling", aim);
        yield return new(Path + "/AimAround", "HandlingAround", aim);
    }

    private SoundEvent Burst(string name, string group, params Layer[] layers) =>
        Single
            ? new(Path + name, group, layers)
            : new(Path + name, group, layers) { Every = Curve.Lines((0, 60 / Rate)), EndsAt = SoundParameters.StopBurst + ":1" };

    private Wave Shot(Dice dice)
    {
        var dry = Dry(dice);
        var wave = dry.Copy().Stereo();
        var outside = dry.Copy().HighPass(170);
        var loud = Silenced ? 0.1 : 0.3 + 0.12 * Power;
        wave.Mix(Space.Courtyard.Answer(outside, 1), 0.002, loud);
        wave.Mix(Space.Streets.Answer(outside.LowPass(2200), 1.3 + Roll), 0.03 + 0.06 * Roll, loud * (0.5 + Roll));
        wave.Mix(Mechanism(dice), 0.006, Clatter, 0.15);
        return wave.Limit(0.95, 0.03).Trim();
    }

    /// <summary>How much louder the high frequencies are around the gun, in dB. Light metal sounds bright. It tells friend from enemy.</summary>
    private double Brightness => 7 * Math.Log2(Metal / 2300);

    /// <summary>The shot from a few metres away: a weaker thump, the ring of the metal, and some echo from the walls.</summary>
    private Wave Near(Dice dice)
    {
        var dry = Dry(dice).HighPass(95).HighShelf(1800, Brightness - 2).Bell(Metal * 0.45, 6, 1.1);
        return dry.Copy()
            .Stereo()
            .Mix(Space.Courtyard.Answer(dry, 0.9), 0.004, Silenced ? 0.15 : 0.4)
            .Mix(Mechanism(dice), 0.006, Clatter * 0.8)
            .Mono()
            .Limit(0.95, 0.03)
            .Trim();
    }

    /// <summary>The shot from the other end of the town: fewer high frequencies, and the echo is as loud as the shot.</summary>
    private Wave Far(Dice dice)
    {
        var dry = Dry(dice)
            .HighPass(110)
            .HighShelf(700, Brightness)
            .Bell(Metal * 0.3, 7, 1.1)
            .LowPass(Curves.Glide(2600, 900, 0.1))
            .FadeIn(0.003);
        return dry.Copy().Stereo().Mix(Space.Streets.Answer(dry, 1.5), 0.02, Silenced ? 0.2 : 1.3).Mono().Limit(0.95, 0.05).Trim();
    }

    private Wave Dry(Dice dice)
    {
        var length = 0.12 + Body * 7;
        var blast = Blast(dice, length);
        var gas = Gas(dice, length);
        var push = Push(dice, length);
        if (Silenced)
            return gas.Mix(blast.LowPass(2600), 0, 0.3).Mix(push, 0, 0.35).Drive(1.5).ToPeak(0.8);

        return gas.Mix(blast, 0, 0.9)
            .Mix(Chest(dice, length), 0, 0.6)
            .Mix(push, 0.0004, 0.36)
            .Drive(2.8)
            .Shape(t => 0.68 + 0.32 * Math.Exp(-t / 0.012))
            .HighPass(42)
            .HighShelf(5000, 3 - 2 * Crack)
            .FadeIn(0.0001)
            .FadeOut(length / 2)
            .ToPeak(0.95);
    }

    // A pressure wave, followed by denser and duller echoes from the ground, the shooter and the gun.
    private Wave Blast(Dice dice, double length)
    {
        var wave = new Wave(length);
        var samples = wave.Channels[0];
        var width = 0.00016 * Math.Pow(Power, 0.5);
        AddPulse(samples, 0, 1.6 + Crack, width);
        for (var t = 0.0006; t < Body * 4; t += dice.Range(0.0002, 0.0014) * (1.3 - Grit * 0.6))
            AddPulse(samples, t, dice.Sign() * dice.Range(0.3, 1) * Math.Exp(-t / Body), width * (1 + t / 0.012));
        return wave.HighPass(220).ToPeak(1);
    }

    private static void AddPulse(float[] samples, double at, double height, double width)
    {
        var start = (int)(at * Wave.Rate);
        var reach = (int)(width * 8 * Wave.Rate) + 4;
        for (var i = 0; i < reach && start + i < samples.Length; i++)
        {
            var x = i / (width * Wave.Rate);
            samples[start + i] += (float)(height * (1 - x) * Math.Exp(-x));
        }
    }

    private Wave Gas(Dice dice, double length)
    {
        var tube = 343 / (4 * (Barrel + 0.08));
        var torn = Curves.Wander(dice, length, (int)(length * 900));
        return Tones
            .Noise(dice, length)
            .Shape(Curves.Hit(Silenced ? 0.0015 : 0.0003, Body * 0.5, Body * 2, 0.17))
            .Shape(t => 1 - Grit * 0.7 * torn(t))
            .LowPass(Curves.Glide(Silenced ? 5200 : 16000, 1000 + 500 * Crack, Body * 0.5))
            .Bell(tube * 1.02, 12, 2.2)
            .Bell(tube * 3.05, 11, 2.6)
            .Bell(tube * 5.1, 7, 3)
            .HighPass(120)
            .ToPeak(1);
    }

    // A higher version of the thump, for small speakers.
    private Wave Chest(Dice dice, double length) =>
        Tones
            .Noise(dice, length)
            .Shape(Curves.Hit(0.0008, Body * 0.8))
            .BandPass(Curves.Glide(dice.Near(Thump * 6, 0.05), Thump * 3.2, Body), 0.9)
            .ToPeak(1);

    private Wave Push(Dice dice, double length)
    {
        var rest = dice.Near(Thump, 0.02);
        return Tones.Sine(length, Curves.Glide(rest * 4, rest, 0.017), 0.04).Shape(Curves.Hit(0.001, 0.02 + 0.02 * Power));
    }

    // The bolt moves back and forward. Only the shooter hears it.
    private Wave Mechanism(Dice dice)
    {
        var half = Math.Min(0.045, 26 / Rate);
        var wave = new Wave(0.2);
        wave.Mix(Modes.Plate.Ringing(0.5).Strike(dice, dice.Near(Metal, 0.03), 0.8), half * 0.45, 0.8);
        wave.Mix(Modes.Bar.Ringing(0.35).Strike(dice, dice.Near(Metal * 0.7, 0.03), 0.7), half, 1);
        return wave.HighPass(900);
    }
}
