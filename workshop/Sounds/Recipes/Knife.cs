using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>The sounds of a knife.</summary>
public sealed class Knife : SoundRecipe
{
    /// <summary>The lowest ringing frequency of the blade in Hz. Small blades ring higher.</summary>
    public double Blade = 2900;

    /// <summary>1 for a combat knife. Heavier ones swing slower and sound lower.</summary>
    public double Weight = 1;

    /// <summary>The number of clicks of a folding grip while the knife is taken out.</summary>
    public int Flips;

    public override IReadOnlyList<string> Knows => [SoundParameters.Damage];

    public override IEnumerable<SoundEvent> Events() =>
        [
            .. Pair("/Swing", "Swing", 5, Swing),
            .. Pair("/Draw", "Handling", 2, Draw, 2),
            .. Pair("/Body", "Stab", 4, Stab),
            .. Pair("/Head", "Stab", 3, Head, 2),
        ];

    private Wave Swing(Dice dice)
    {
        var seconds = dice.Near(0.2 * Weight, 0.08);
        return new Wave(seconds + 0.1)
            .Mix(Pieces.Swish(dice, seconds, 420 / Weight, 2300 / Weight))
            .Mix(Pieces.Swish(dice, seconds * 0.8, 2500, 6500), seconds * 0.08, 0.3)
            .Mix(Pieces.Cloth(dice, seconds), 0, 0.15);
    }

    private Wave Draw(Dice dice)
    {
        var wave = new Wave(0.6);
        var edge = Pieces.Scrape(dice, 0.16, 3200, 6200);
        wave.Mix(Modes.Plate.Ringing(2.2).Answer(edge, dice, Blade).ToPeak(1), 0, 0.45).Mix(edge, 0, 0.16);
        wave.Mix(Pieces.Cloth(dice, 0.2), 0, 0.25);
        for (var i = 0; i < Flips; i++)
            wave.Mix(Pieces.Clack(dice, dice.Near(3600, 0.1), 420, 0.25), 0.05 + i * dice.Range(0.075, 0.09), 0.55);
        return wave;
    }

    /// <summary>A stab into a vest: a dull thud and torn cloth.</summary>
    private Wave Stab(Dice dice) =>
        new Wave(0.25)
            .Mix(Pieces.Thud(dice, 105, 0.03), 0, 0.9)
            .Mix(Tones.Noise(dice, 0.12).Shape(Curves.Hit(0.0008, 0.018)).LowPass(Curves.Glide(5200, 700, 0.02)), 0, 0.8)
            .Mix(Pieces.Scrape(dice, 0.09, 1400, 700), 0.012, 0.35)
            .Mix(Modes.Bar.Ringing(0.8).Strike(dice, Blade, 0.6), 0.002, 0.08)
            .Drive(1.8);

    private Wave Head(Dice dice) => Stab(dice).Mix(Modes.Plank.Strike(dice, 900, 0.8), 0, 0.7).Drive(1.5);
}
