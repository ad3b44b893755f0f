/*
 * Makes the handling sounds of one gun, and the spring and shell sounds that accompany its shots,
 * from two numbers. Gun creates an instance in Events and passes the methods on as makers of
 * layers. The metal frequency sets the pitch of clicks and rings, and the power sets how deep the
 * thumps are. The instance holds no changing state; variation comes from the Dice.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>The sounds of handling a gun. Heavy guns sound lower and longer.</summary>
public sealed class GunParts(double metal, double power)
{
    /// <summary>
    /// The frequency in Hz of the thump within a clack, so a smaller value sounds heavier: 379 for
    /// a power of 0.4, 240 for 1 and 190 for 1.6. The power must be above 0.
    /// </summary>
    private readonly double _weight = 240 / Math.Sqrt(power);

    public Wave MagazineOut(Dice dice) =>
        new Wave(0.3)
            .Mix(Pieces.Clack(dice, metal * 1.5, _weight * 1.6, 0.25), 0, 0.55)
            .Mix(Pieces.Scrape(dice, 0.11, 1500, 2900), 0.02, 0.4)
            .Mix(Pieces.Clack(dice, metal * 0.9, _weight * 1.2, 0.35), 0.115, 0.5)
            .Mix(Pieces.Cloth(dice, 0.12), 0.1, 0.2);

    /// <summary>
    /// The scrape falls in pitch, where MagazineOut has it rise. Clack and thud land together at
    /// 0.085, as the scrape ends, and a higher click follows 18 to 26 ms later like a catch.
    /// </summary>
    public Wave MagazineIn(Dice dice) =>
        new Wave(0.36)
            .Mix(Pieces.Scrape(dice, 0.09, 2400, 1500), 0, 0.35)
            .Mix(Pieces.Clack(dice, metal * 0.8, _weight * 0.8, 0.4), 0.085, 1)
            .Mix(Pieces.Thud(dice, _weight * 0.6, 0.022), 0.085, 0.6)
            .Mix(Pieces.Clack(dice, metal * 1.7, _weight * 2, 0.2), 0.085 + dice.Range(0.018, 0.026), 0.45);

    public Wave BoltBack(Dice dice) =>
        new Wave(0.3)
            .Mix(Pieces.Clack(dice, metal * 1.3, _weight * 1.5, 0.25), 0, 0.35)
            .Mix(Pieces.Scrape(dice, 0.08, 1800, 3400), 0.008, 0.5)
            .Mix(Pieces.Clack(dice, metal, _weight, 0.55), 0.082, 0.9);

    public Wave BoltHome(Dice dice) =>
        new Wave(0.32)
            .Mix(Pieces.Scrape(dice, 0.04, 3600, 2200), 0, 0.35)
            .Mix(Pieces.Clack(dice, metal * 0.85, _weight * 0.75, 0.7), 0.036, 1)
            .Mix(Modes.Bar.Ringing(1.4).Strike(dice, metal * 1.1, 0.5), 0.037, 0.12);

    public Wave Draw(Dice dice) =>
        new Wave(0.42)
            .Mix(Pieces.Cloth(dice, 0.26), 0, 0.45)
            .Mix(Pieces.Swish(dice, 0.24, 300, 1300), 0.02, 0.2)
            .Mix(Pieces.Clack(dice, metal * 1.2, _weight * 1.3, 0.3), 0.15, 0.35)
            .Mix(Pieces.Clack(dice, metal * 0.75, _weight * 0.8, 0.35), 0.225, 0.65);

    public Wave Empty(Dice dice) =>
        new Wave(0.12)
            .Mix(Modes.Bar.Ringing(0.5).Strike(dice, metal * 1.6, 0.8), 0, 0.5)
            .Mix(Pieces.Clack(dice, metal * 1.4, _weight * 2.2, 0.15), 0.004, 0.7);

    public Wave Aim(Dice dice) =>
        new Wave(0.24)
            .Mix(Pieces.Cloth(dice, 0.16, 0.7), 0, 0.35)
            .Mix(Pieces.Swish(dice, 0.14, 500, 1500), 0, 0.2)
            .Mix(Pieces.Clack(dice, metal * 1.3, _weight * 1.8, 0.2), 0.1, 0.35);

    public Wave Lower(Dice dice) =>
        new Wave(0.2).Mix(Pieces.Cloth(dice, 0.15, 0.6), 0, 0.35).Mix(Pieces.Clack(dice, metal * 1.1, _weight * 1.5, 0.2), 0.03, 0.3);

    /// <summary>Played with a shot when the magazine is almost empty: the ringing of its spring.</summary>
    public Wave Hollow(Dice dice) =>
        new Wave(0.2)
            .Mix(Modes.Bar.Ringing(1.5).Strike(dice, metal * 1.35, 0.85), 0.03, 0.8)
            .Mix(Modes.Plate.Ringing(0.8).Strike(dice, metal * 0.8, 0.7), 0.03, 0.4)
            .HighPass(1200);

    /// <summary>A few empty cases land on stone. Each bounces two or three times.</summary>
    public Wave Shell(Dice dice)
    {
        var wave = new Wave(0.5);
        // Drawn once before the loop, so that all bounces keep the pitch of the same case. It is
        // about 3900 Hz for a power of 1 and 3300 Hz for 1.6.
        var voice = dice.Near(3900 / Math.Pow(power, 0.35), 0.12);
        // Gap and loudness drop to 55 percent after each strike, and gaps of 12 ms or less end the
        // loop. A first gap of 0.1 gives strikes at 0, 0.1, 0.155 and 0.185. The crumbs get a
        // delay of 0, since the default of 0.01 would use up half of their 0.02 seconds.
        for (double at = 0, gap = dice.Range(0.09, 0.14), loud = 1; gap > 0.012; at += gap, gap *= 0.55, loud *= 0.55)
            wave.Mix(Modes.Plate.Ringing(0.7).Strike(dice, voice, 0.95), at, loud)
                .Mix(Pieces.Crumbs(dice, 0.02, 300, 4000, 0.0008, 0), at, loud * 0.2);
        return wave;
    }
}
