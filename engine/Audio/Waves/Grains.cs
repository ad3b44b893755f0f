namespace Korvanth.Engine.Sounds;

/// <summary>Sounds that consist of many small ones: debris, gravel, snow, leaves, rain and crackling.</summary>
public static class Grains
{
    /// <param name="density">Grains per second at each time.</param>
    /// <param name="grain">Creates one grain. It is called a few times, and the results are repeated at random volumes.</param>
    public static Wave Cloud(Dice dice, double seconds, Func<double, double> density, Func<Wave> grain, int kinds = 12, int channels = 1)
    {
        var stock = Enumerable.Range(0, kinds).Select(_ => grain()).ToArray();
        var cloud = new Wave(seconds, channels);
        for (double t = 0; t < seconds; )
        {
            var rate = density(t);
            if (rate < 1)
            {
                t += 0.005;
                continue;
            }

            t -= Math.Log(1 - dice.Next()) / rate;
            var piece = stock[(int)(dice.Next() * kinds)];
            if (t + piece.Seconds < seconds)
                cloud.Mix(piece, t, Math.Pow(dice.Next(), 2) * dice.Sign(), dice.Range(-0.8, 0.8));
        }
        return cloud;
    }
}
