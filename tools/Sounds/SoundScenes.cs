/*
 * Holds timed scripts of game sounds, which SoundRecordings finds by name and saves. A scene fills
 * a new SoundScript: Play starts an event at a second, Hold keeps one going for a duration, At
 * runs code at a second, and Run plays it all for the given length and returns the wave. Where a
 * sound changes while it plays, the actions of At share a variable with its instance, so the
 * action that starts it needs an earlier time than those that use it.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Tools.Sounds;

/// <summary>Scripted moments of the game for judging the mix. Sounds are judged among others, never alone.</summary>
internal static class SoundScenes
{
    /// <summary>
    /// The keys are the words that the "sound" command accepts, and also the list that it prints
    /// after an unknown one. A new scene can be recorded once it has an entry here.
    /// </summary>
    public static readonly Dictionary<string, Func<App, Wave>> All = new()
    {
        ["fight"] = Fight,
        ["guns"] = Guns,
        ["surfaces"] = Surfaces,
        ["interface"] = Interface,
        ["theme"] = client => new SoundScript(client).Play(0, "event:/Menu/Theme").Run(74),
        ["search"] = Search,
        ["last-seconds"] = LastSeconds,
        ["town"] = Town,
    };

    /// <summary>
    /// Thirty seconds of a round: steps, two bursts with an answer between them, a reload,
    /// grenades, and a bomb that goes off. The sounds overlap on purpose in places, so moving one
    /// time can change what covers what.
    /// </summary>
    private static Wave Fight(App client)
    {
        var script = new SoundScript(client);
        var (enemy, mate, rifle, charge) = (new Vector3(-9, 0, 6), new Vector3(5, 0, 3), new Vector3(14, 0, 16), new Vector3(-4, 0, 9));
        script.Play(0, "event:/Ambience/Town", null, (SoundParameters.Wind, 0.5));
        for (var t = 0.3; t < 3.4; t += 0.32)
            script.Play(t, "event:/World/Steps/Ct/Step");
        // The mate's steps have a different gap from the 0.32 above, so the two rows drift apart
        // instead of sounding as one. Each step lies 0.5 further along z.
        for (var (t, i) = (0.45, 0); t < 4.2; t += 0.31, i++)
            script.Play(t, "event:/World/Steps/Around/Step", mate + new Vector3(0, 0, i * 0.5f));
        // The enemy comes closer to the middle by 0.8 with each step. Before second 3 the steps
        // are obstructed, and after that they are heard freely.
        for (var (t, i) = (1.8, 0); t < 4.6; t += 0.3, i++)
            script.Play(
                t,
                "event:/World/Steps/Around/Step",
                enemy + new Vector3(i * 0.8f, 0, 0),
                (SoundParameters.Enemy, 1),
                (SoundParameters.Obstruction, t < 3 ? 1 : 0)
            );

        // Shots and shells share their start and duration, so the shells stop falling when the
        // burst ends.
        script.Hold(4.7, 0.55, "event:/Weapons/AKR/Shot").Hold(4.7, 0.55, "event:/Weapons/AKR/Shells");
        script.Play(4.85, "event:/Player/Around/Body", enemy).Play(4.87, "event:/Player/Marker");
        script.Play(5.05, "event:/World/Impact/Bullet", enemy * 0.9f);
        script.Hold(5.35, 0.7, "event:/Weapons/M4/ShotAround", rifle, (SoundParameters.Enemy, 1));
        // These times lie within the burst from 5.35 to 6.05, to which the rounds belong.
        foreach (var t in (ReadOnlySpan<double>)[5.42, 5.6, 5.77])
            script.Play(t, "event:/Player/FlyBy", new Vector3(0.6f, 0.2f, -0.5f));
        script.Play(5.86, "event:/Player/Own/Body");
        script.Hold(6.5, 0.42, "event:/Weapons/AKR/Shot").Hold(6.5, 0.42, "event:/Weapons/AKR/Shells");
        script
            .Play(6.82, "event:/Player/Around/Head", rifle, (SoundParameters.Helmet, 1))
            .Play(6.83, "event:/Player/Marker")
            .Play(6.95, "event:/Match/Kill");

        script.Play(7.7, "event:/Weapons/AKR/MagazineOut").Play(8.5, "event:/Weapons/AKR/MagazineIn");
        script.Play(9.1, "event:/Weapons/AKR/BoltBack").Play(9.32, "event:/Weapons/AKR/BoltHome");
        script.Play(10.1, "event:/Weapons/AWM/ShotAround", new Vector3(40, 0, 60), (SoundParameters.Enemy, 1));
        script.Play(11, "event:/Gear/Grenade/Pin").Play(11.5, "event:/Gear/Grenade/Throw");
        script
            .Play(12.3, "event:/World/Grenade/DropAround", new Vector3(3, 0, 12))
            .Play(12.65, "event:/World/Grenade/DropAround", new Vector3(3, 0, 13));
        script.Play(13.3, "event:/Gear/Grenade/Explosion", new Vector3(3, 0, 14));
        script.Play(15.6, "event:/Gear/Grenade/Flash", new Vector3(-3, 0, 5)).Play(15.63, "event:/Gear/Grenade/EarRinging");

        // Is null until the action at 17 has run, which happens within Run and not while the
        // script is built. The later actions can therefore rely on it.
        AudioInstance? bomb = null;
        script.At(17, () => bomb = SoundScript.Start("event:/Gear/Bomb/Beep", charge)).At(24, () => SoundScript.End(bomb!));
        // Raises the element from 1 to 6, every 0.75 seconds from 18 to 21.75.
        for (var (t, element) = (18.0, 1); element < 7; t += 0.75, element++)
        {
            // A for loop has one variable for all its rounds. Without this copy the actions, which
            // run after the loop, would all set 7.
            var now = element;
            script.At(t, () => bomb!.Set(SoundParameters.Element, now));
        }
        script.At(22.5, () => bomb!.Set(SoundParameters.Element, 9));
        // The explosion starts at the second in which the beeping ends.
        return script.Play(24, "event:/Gear/Bomb/Explosion", charge * 2).Play(26.2, "event:/Match/RoundLost").Run(30);
    }

    /// <summary>
    /// Compares the guns: first the own shots of each weapon in turn, then one rifle from growing
    /// distances, and last the same rifle behind an obstacle. A new gun joins by itself if its
    /// event ends in "/Shot".
    /// </summary>
    private static Wave Guns(App client)
    {
        var script = new SoundScript(client);
        var time = 0.2;
        foreach (var gun in SoundScript.Paths.Where(p => p.StartsWith("event:/Weapons/") && p.EndsWith("/Shot")))
        {
            // A burst of 0.42 in a slot of 1.25 leaves 0.83 seconds in which its end can fade.
            script.Hold(time, 0.42, gun);
            time += 1.25;
        }
        foreach (var distance in (ReadOnlySpan<float>)[6, 20, 50, 110])
        {
            // The factors 0.6 and 0.8 form a direction of length 1, so the sound is exactly this
            // far from the origin: 50 gives (30, 0, 40).
            script.Hold(time, 0.38, "event:/Weapons/AKR/ShotAround", new Vector3(distance * 0.6f, 0, distance * 0.8f));
            time += 1.4;
        }
        // Also 20 away, as a mirror image of the second distance above, so the two differ in side
        // and obstruction but not in distance.
        return script
            .Hold(time, 0.38, "event:/Weapons/AKR/ShotAround", new Vector3(-12, 0, 16), (SoundParameters.Obstruction, 1))
            .Run(time + 1.8);
    }

    /// <summary>
    /// Plays steps and a landing on seven surfaces, then bullet impacts. The running time is
    /// carried from loop to loop, so a longer part moves the later ones along.
    /// </summary>
    private static Wave Surfaces(App client)
    {
        var script = new SoundScript(client);
        var time = 0.2;
        for (var surface = 0; surface < 7; surface++)
        {
            // Six steps walk from x = -3 to 2, and the landing below follows at 3. With its pause
            // of 0.7, a surface takes 2.56 seconds.
            for (var i = 0; i < 6; i++, time += 0.31)
                script.Play(time, "event:/World/Steps/Around/Step", new Vector3(-3 + i, 0, 2), (SoundParameters.SurfaceType, surface));
            script.Play(time, "event:/World/Steps/Around/Land", new Vector3(3, 0, 2), (SoundParameters.SurfaceType, surface));
            time += 0.7;
        }
        foreach (var target in (ReadOnlySpan<int>)[0, 1, 2, 3, 5, 6])
            for (var i = 0; i < 3; i++, time += i == 2 ? 0.6 : 0.2)
                script.Play(time, "event:/World/Impact/Bullet", new Vector3(i - 1, 0, 2), (SoundParameters.SurfaceType, target));
        return script.Run(time + 0.6);
    }

    /// <summary>
    /// Plays the sounds of the menus in a plausible order. Up to the box the times are fixed; after
    /// the ticks they count from the end of the roulette.
    /// </summary>
    private static Wave Interface(App client)
    {
        var script = new SoundScript(client)
            .Play(0.2, "event:/Interface/Click")
            .Play(0.7, "event:/Interface/Tab")
            .Play(1.2, "event:/Interface/SideTab")
            .Play(1.8, "event:/Interface/Popup")
            .Play(4.6, "event:/Interface/Close")
            .Play(5.2, "event:/Interface/Error")
            .Play(6, "event:/Interface/Notice")
            .Play(7, "event:/Inventory/Equip");
        // Mixes two gaps, so that the typing does not sound like a machine: from 2.5 the next
        // times are 2.66, 2.82 and 2.93. It falls between the popup at 1.8 and its closing at 4.6.
        for (var t = 2.5; t < 4; t += t % 0.7 < 0.3 ? 0.11 : 0.16)
            script.Play(t, "event:/Interface/Type");

        // The roulette gets slower, stops, and shows the item.
        script.Play(8, "event:/Inventory/OpenBox");
        var time = 9.0;
        // The gap grows before it is added, so the second tick follows after 0.0545 seconds. There
        // are 27 ticks, and time ends near 14.6, one gap after the last of them.
        for (var gap = 0.05; gap < 0.5; gap *= 1.09, time += gap)
            script.Play(time, "event:/Inventory/Tick");
        return script
            .Play(time + 0.4, "event:/Inventory/Reveal")
            .Play(time + 2.4, "event:/Reward/Mission")
            .Play(time + 4.2, "event:/Reward/RankUp")
            .Run(time + 7);
    }

    /// <summary>The music of the menu while a match is searched, found and confirmed.</summary>
    private static Wave Search(App client)
    {
        // Assigned when the action at 0 runs. One instance goes through the whole scene, so that
        // parameters change the music without starting it again.
        AudioInstance? theme = null;
        return new SoundScript(client)
            .At(0, () => theme = SoundScript.Start("event:/Menu/Theme", null, (SoundParameters.Controller, 1)))
            .Play(9.2, "event:/Interface/Play")
            .At(9.3, () => theme!.Set(SoundParameters.Search, 1))
            .Play(18.4, "event:/Match/Found")
            .At(18.5, () => SoundScript.Set(theme!, (SoundParameters.Search, 0), (SoundParameters.Controller, 2)))
            .Play(27.7, "event:/Match/Confirmed")
            .At(27.7, () => theme!.Set(SoundParameters.Controller, 3))
            .Run(46);
    }

    /// <summary>
    /// The tension lasts until 15.3, when the round is won. Ten ticks fall into it, a second apart
    /// from 5.24 to 14.24.
    /// </summary>
    private static Wave LastSeconds(App client)
    {
        var script = new SoundScript(client).Hold(0, 15.3, "event:/Match/Tension");
        // Seconds 5 to 11 use the plain tick and the last three, 12 to 14, use LastTick.
        for (var second = 5; second < 15; second++)
            script.Play(second + 0.24, second < 12 ? "event:/Match/Tick" : "event:/Match/LastTick");
        return script.Play(15.3, "event:/Match/RoundWon").Play(20, "event:/Match/Winners").Run(36);
    }

    /// <summary>
    /// The pigeons end at 12, when the radio begins, and the last two seconds belong to the
    /// ambience alone. Decibels works on the finished wave, so the loudness that Record prints
    /// includes it.
    /// </summary>
    private static Wave Town(App client) =>
        new SoundScript(client)
            .Play(0, "event:/Ambience/Town", null, (SoundParameters.Wind, 0.8))
            .Hold(5, 7, "event:/Ambience/Pigeons", new Vector3(-4, 2, 3))
            .Hold(12, 8, "event:/Ambience/Radio", new Vector3(3, 0, 2))
            .Run(22)
            .Decibels(10);
}
