using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>The sounds of hits on players: cloth, equipment and weight, and a clear ringing for a hit on the helmet.</summary>
public sealed class Bodies : SoundRecipe
{
    public override IReadOnlyList<string> Knows => [SoundParameters.Helmet, SoundParameters.Damage];

    public override IEnumerable<SoundEvent> Events() =>
        [
            Event("/Own/Body", "HitOwn", 4, Own),
            Event("/Own/Head", "HitOwn", 3, d => Own(d).Mix(Head(d), 0, 0.6), 2),
            Event("/Around/Body", "HitAround", 5, Hit),
            new(
                Path + "/Around/Head",
                "HitAround",
                new Layer(3, Head) { Level = 2 }.When(SoundParameters.Helmet, 0),
                new Layer(3, Helmet) { Level = 3 }.When(SoundParameters.Helmet, 1)
            ),
            Event("/Marker", "Marker", 3, Marker),
            Event("/Death", "Death", 4, Fall),
            Event("/FlyBy", "FlyBy", 6, FlyBy),
            Event("/Turn", "Cloth", 4, d => Pieces.Cloth(d, 0.3)),
            Event("/TurnStop", "Cloth", 3, d => Pieces.Cloth(d, 0.14).Mix(Pieces.Clack(d, 2900, 420, 0.2), 0.05, 0.2)),
        ];

    private static Wave Hit(Dice dice) =>
        new Wave(0.2)
            .Mix(Pieces.Thud(dice, 135, 0.014), 0, 0.9)
            .Mix(Tones.Noise(dice, 0.1).Shape(Curves.Hit(0.0004, 0.009)).LowPass(Curves.Glide(6500, 900, 0.012)), 0, 0.9)
            .Mix(Tones.PinkNoise(dice, 0.15).Shape(Curves.Hit(0.003, 0.022)).HighPass(600).LowPass(4200).ToPeak(1), 0.003, 0.3)
            .Mix(Pieces.Clack(dice, 3200, 400, 0.2), 0.004, 0.14)
            .Drive(1.8);

    private static Wave Head(Dice dice) =>
        Hit(dice).Mix(Modes.Plank.Ringing(0.8).Strike(dice, dice.Near(1150, 0.04), 0.95), 0, 0.8).Drive(1.4);

    /// <summary>A hit on the helmet. It rings on two notes in the key of the music.</summary>
    private static Wave Helmet(Dice dice)
    {
        var ring = Modes.Bar with { Spread = 0.0015 };
        return Hit(dice)
            .Gain(0.55)
            .Mix(ring.Ringing(1.1).Strike(dice, 2349.3, 0.9), 0, 0.75)
            .Mix(ring.Ringing(0.7).Strike(dice, 3520, 0.9), 0.0015, 0.4)
            .Mix(Tones.Noise(dice, 0.02).Shape(Curves.Hit(0.0001, 0.0015)).HighPass(3000), 0, 0.6);
    }

    /// <summary>What the player who was hit hears: a dull thud and a gasp.</summary>
    private static Wave Own(Dice dice) =>
        new Wave(0.4)
            .Mix(Pieces.Thud(dice, 85, 0.03), 0, 1)
            .Mix(Tones.Noise(dice, 0.12).Shape(Curves.Hit(0.0005, 0.014)).LowPass(2400), 0, 0.7)
            .Mix(Breath(dice, 0.2, 1.15), 0.035, 0.22);

    private static Wave Fall(Dice dice) =>
        new Wave(1.1)
            .Mix(Breath(dice, 0.34, 0.92), 0, 0.3)
            .Mix(Pieces.Cloth(dice, 0.35), 0.08, 0.4)
            .Mix(Pieces.Thud(dice, 95, 0.04), 0.34, 0.8)
            .Mix(Pieces.Thud(dice, 78, 0.05), 0.46, 1)
            .Mix(Pieces.Clack(dice, 1900, 260, 0.5), 0.47, 0.3)
            .Mix(Pieces.Clack(dice, 2500, 300, 0.4), 0.6, 0.16)
            .Mix(Pieces.Cloth(dice, 0.3), 0.44, 0.45);

    /// <summary>A breath: noise with the resonances of an open mouth.</summary>
    private static Wave Breath(Dice dice, double seconds, double size) =>
        Tones
            .PinkNoise(dice, seconds)
            .Bell(620 * size, 14, 5)
            .Bell(1180 * size, 11, 6)
            .Bell(2600 * size, 7, 5)
            .HighPass(350)
            .LowPass(5500)
            .Shape(t => Math.Sin(Math.PI * Math.Pow(t / seconds, 0.6)))
            .ToPeak(1);

    /// <summary>The dry tick that tells the player about their own hit.</summary>
    private static Wave Marker(Dice dice) =>
        new Wave(0.12)
            .Mix((Modes.Plank with { Spread = 0.001 }).Ringing(1.6).Strike(dice, 1760, 0.9), 0, 0.8)
            .Mix(Tones.Noise(dice, 0.012).Shape(Curves.Hit(0.0001, 0.0016)).HighPass(2500), 0, 0.6);

    /// <summary>A bullet that passes the player: a small shock wave, then noise with a falling pitch.</summary>
    private static Wave FlyBy(Dice dice)
    {
        var (seconds, voice) = (dice.Range(0.2, 0.32), dice.Range(0.85, 1.2));
        var passing = Curves.Swell(0.035, 0.022);
        return new Wave(seconds + 0.1)
            .Mix(Tones.Noise(dice, 0.02).Shape(Curves.Hit(0.00008, 0.0011)).HighPass(900), 0.03, 1)
            .Mix(
                Tones
                    .Noise(dice, seconds)
                    .BandPass(t => voice * (1500 + 3800 / (1 + Math.Exp((t - 0.045) / 0.018))), 2.2)
                    .Shape(t => passing(t) + (t > 0.035 ? 0.5 * Math.Exp((0.035 - t) / 0.06) : 0))
                    .ToPeak(1),
                0,
                0.6
            );
    }
}
