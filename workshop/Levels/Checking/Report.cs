/*
 * Measures a level by simulated walking and sight, and keeps readable lines as well as the raw
 * arrays that GuideMaker uses. The constructor builds a fine grid for distances and a coarse one
 * whose reachable nodes become the places, then runs the measurements in an order that matters.
 * SightLines fills Seen, which Entrances, Spawns, FirstContacts and CountAngles read, and
 * Unreached supplies the ground for Runs and Slots. Seen, Angles and the arrival times are indexed
 * by place, but Guards and Raiders by node of Fine.
 */
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels.Checking;

/// <summary>
/// Measures how a level plays: walking times, sight lines, entrances, first contacts, directions to watch, and places where players get
/// stuck. The property Lines describes the results.
/// </summary>
public sealed class Report
{
    /// <summary>
    /// Added to the start of a ray whose direction joins two floor positions, so the ray runs from
    /// eye height to eye height.
    /// </summary>
    private static readonly Vector3 _eye = new(0, 1.62f, 0);

    public readonly Walker Fine;
    public readonly Walker Wide; // a coarse grid with half a metre between nodes, for comparing pairs of places
    public readonly float[] Guards; // metres from the middle of the guards' spawn to each node of Fine
    public readonly float[] Raiders;
    public readonly int[] Places; // the nodes of Wide that players reach without a jump
    public readonly int[][] Seen; // the places that are visible from each place, by index
    public readonly int[] Angles; // the number of directions from which an attacker can come into view
    public readonly List<(Vector3 guard, Vector3 raider, float seconds)> Contacts = []; // the first contact in each lane
    public readonly List<string> Lines = [];

    private readonly Level _level;
    private readonly Site[] _sites;
    private readonly float[] _guardsAt; // seconds from the guards' spawn to each place
    private readonly float[] _raidersAt;

    public Report(Level level)
    {
        _level = level;
        _sites = [.. level.All<Site>()];
        Fine = new(level, .25f);
        Wide = new(level, .5f);
        Guards = FromSpawn(Side.Guards);
        Raiders = FromSpawn(Side.Raiders);
        // Starts from the whole spawn areas of both teams, so a place counts if either team can
        // walk there.
        var reach = Wide.From(Spawn(Wide, Side.Guards).Concat(Spawn(Wide, Side.Raiders)));
        Places = [.. Enumerable.Range(0, Wide.Nodes.Count).Where(i => reach[i] < 1e9f)];
        var near = new int[Places.Length];
        // Links each place to its nearest fine node, so that the fine distances can be read by
        // place. Each index writes its own element, so no lock is needed.
        Parallel.For(0, near.Length, i => near[i] = Fine.Nearest(Spot(i)));
        _guardsAt = [.. near.Select(n => Guards[n] / Walker.Speed)];
        _raidersAt = [.. near.Select(n => Raiders[n] / Walker.Speed)];
        Seen = new int[Places.Length][];
        Angles = new int[Places.Length];

        Times();
        SightLines();
        Changes();
        Entrances();
        Spawns();
        FirstContacts();
        CountAngles();
        Unreached(out var ground);
        Runs(ground);
        Slots(ground);
    }

    private void Say(string line) => Lines.Add(line);

    private Vector3 Spot(int place) => Wide.Nodes[Places[place]];

    private string At(int place) => $"{Named(Spot(place))} ({Spot(place).X:F0}, {Spot(place).Z:F0})";

    /// <summary>The callout at a position: that of the nearest place with a callout.</summary>
    private string Named(Vector3 p) =>
        _level.Plan.SpaceAt(p.X, p.Z) is { Quiet: false, Name: not "" } here
            ? here.Name
            : _level
                .Plan.Spaces.Where(a => !a.Quiet && a.Name != "")
                .MinBy(a => Vector2.Distance(new(Math.Clamp(p.X, a.Box.X0, a.Box.X1), Math.Clamp(p.Z, a.Box.Z0, a.Box.Z1)), new(p.X, p.Z)))
                ?.Name
                ?? "?";

    private int[] Spawn(Walker w, Side side) => [.. _level.All<Spawn>().Where(s => s.Side == side).SelectMany(s => w.Inside(s.Area))];

    /// <summary>
    /// Measures from the middle of the side's first spawn, so the level must have a spawn for each
    /// side.
    /// </summary>
    private float[] FromSpawn(Side side)
    {
        var c = _level.All<Spawn>().First(s => s.Side == side).Area.Centre;
        return Fine.From([Fine.Nearest(new(c.X, _level.Plan.FloorAt(c.X, c.Y), c.Y))]);
    }

    private Space Yard(Site s) => _level.Plan.SpaceAt(s.Area.Centre.X, s.Area.Centre.Y)!;

    private void Times()
    {
        foreach (var s in _sites)
        {
            // The minimum over the nodes inside the site is the time to its nearest edge, not to
            // its middle.
            float To(float[] way) => Fine.Inside(s.Area).Min(i => way[i]) / Walker.Speed;
            Say($"to site {s.Kind}: guards {To(Guards):F1} s, raiders {To(Raiders):F1} s (edge of the site)");
        }
        if (_sites.Length != 2)
            return;
        // All nodes of the first site are starts at distance 0, which makes this edge to edge.
        var between = Fine.From(Fine.Inside(_sites[0].Area));
        Say($"between the sites: {Fine.Inside(_sites[1].Area).Min(i => between[i]) / Walker.Speed:F1} s (edge to edge)");
    }

    /// <summary>
    /// Tests each ordered pair of places, so the work grows with the square of their number. Each
    /// pass writes only its own elements of Seen and longest.
    /// </summary>
    private void SightLines()
    {
        var looks = _level.RaysOf(Stops.Looks);
        var longest = new float[Places.Length];
        Parallel.For(
            0,
            Places.Length,
            i =>
            {
                var seen = new List<int>();
                for (int k = 0; k < Places.Length; k++)
                {
                    var d = Spot(k) - Spot(i);
                    float n = d.Length();
                    // A place compared with itself has no direction to divide by, so it skips the
                    // ray and counts as seen. Every list in Seen thus holds at least its own
                    // place, and the later Min and MaxBy calls on one list have something to work
                    // on.
                    if (n > .01f && looks.Blocked(Spot(i) + _eye, d / n, n))
                        continue;
                    seen.Add(k);
                    longest[i] = MathF.Max(longest[i], n);
                }
                Seen[i] = [.. seen];
            }
        );
        var sorted = longest.Order().ToArray();
        int from = Array.IndexOf(longest, sorted[^1]),
            to = Seen[from].MaxBy(k => Vector3.Distance(Spot(k), Spot(from)));
        // A place stands for one node of the half-metre grid, hence .25 m² each.
        Say(
            $"standing room {Places.Length * .25f:F0} m²; longest sight line of a place: median {sorted[sorted.Length / 2]:F0} m, "
                + $"90 % below {sorted[sorted.Length * 9 / 10]:F0} m, longest {sorted[^1]:F0} m"
        );
        Say($"  it runs from {At(from)} to {At(to)}");
    }

    /// <summary>The time that the raiders need to change from one site's entrance to the other's, on their own side of the level.</summary>
    private void Changes()
    {
        if (_sites.Length != 2)
            return;
        // The entrance is the node in the yard, or up to 1 m around it, that raiders reach first.
        int Entrance(Site s) =>
            Enumerable.Range(0, Fine.Nodes.Count).Where(i => Yard(s).Box.Holds(Fine.Nodes[i].X, Fine.Nodes[i].Z, 1)).MinBy(i => Raiders[i]);
        // Guards holds metres, so 5.5 seconds are multiplied by the speed. Shutting these nodes
        // keeps the route out of the area that guards reach early.
        var way = Fine.From([Entrance(_sites[0])], shut: n => Guards[n] < 5.5f * Walker.Speed);
        Say($"raiders from one entrance to the other, on their own side: {way[Entrance(_sites[1])] / Walker.Speed:F1} s");
    }

    private void Entrances()
    {
        foreach (var s in _sites)
        foreach (var d in _level.All<Door>().Where(d => d.Touches(Yard(s))))
        {
            int n = Fine.Nearest(new(d.Box.Centre.X, d.Floor, d.Box.Centre.Y)),
                place = Enumerable.Range(0, Places.Length).MinBy(i => Vector3.Distance(Spot(i), Fine.Nodes[n]));
            // The last time is the earliest arrival of a guard at any place that is visible from
            // the entrance.
            Say(
                $"  into {s.Kind} by {(d.Name != "" ? d.Name : "a door")}: raiders {Raiders[n] / Walker.Speed:F1} s, "
                    + $"guards {Guards[n] / Walker.Speed:F1} s, seen by a guard from {Seen[place].Min(i => _guardsAt[i]):F1} s"
            );
        }
    }

    /// <summary>How early an enemy can see into each spawn.</summary>
    private void Spawns()
    {
        foreach (var s in _level.All<Spawn>())
        {
            var enemy = s.Side == Side.Guards ? _raidersAt : _guardsAt;
            // Collects what can be seen from inside the spawn, then takes the place that the enemy
            // reaches first.
            int first = Enumerable
                .Range(0, Places.Length)
                .Where(i => s.Area.Holds(Spot(i).X, Spot(i).Z))
                .SelectMany(i => Seen[i])
                .MinBy(i => enemy[i]);
            Say($"{s.Side}' spawn can first be seen by an enemy after {enemy[first]:F1} s, from {At(first)}");
        }
    }

    /// <summary>Both teams run from their spawns. Finds where they first see each other, for every pair of callouts.</summary>
    private void FirstContacts()
    {
        string[] names = [.. Places.Select((_, i) => Named(Spot(i)))];
        var first = new Dictionary<(string, string), (float t, int guard, int raider)>();
        // Here i is the guard's place and k the raider's. Contact needs both to have arrived, so
        // the later time counts: 6 s and 8.5 s give 8.5 s. Contacts from 14 s on are ignored.
        for (int i = 0; i < Places.Length; i++)
            foreach (int k in Seen[i])
                if (MathF.Max(_guardsAt[i], _raidersAt[k]) is < 14 and var t)
                    if (!first.TryGetValue((names[i], names[k]), out var old) || t < old.t)
                        first[(names[i], names[k])] = (t, i, k);
        int said = 0;
        foreach (var (t, g, r) in first.Values.OrderBy(c => c.t))
        {
            // The limit applies to the printed lines only. The loop goes on, because Contacts may
            // still need an entry from another lane.
            if (said++ < 14)
                Say($"contact after {t:F1} s: guard in {At(g)}, raider in {At(r)}, {Vector3.Distance(Spot(g), Spot(r)):F0} m");
            // Contacts come in order of time, so each lane is represented by its earliest one. A
            // new one needs both its guard and its raider well away from those of each contact
            // kept.
            if (Contacts.Count < 3 && Contacts.All(o => Vector3.Distance(o.guard, Spot(g)) > 7 && Vector3.Distance(o.raider, Spot(r)) > 12))
                Contacts.Add((Spot(g), Spot(r), t));
        }
    }

    /// <summary>
    /// For every place, the raiders spread from their spawn and stop where they become visible. The number of directions in which they
    /// stop, in steps of 12 degrees, is the number of directions that a player there must watch.
    /// </summary>
    private void CountAngles()
    {
        // Translates nodes of Wide to place indices, since the paths between nodes are stored by
        // node.
        var number = Places.Select((n, i) => (n, i)).ToDictionary(p => p.n, p => p.i);
        int[][] next =
        [
            .. Places.Select(n => Wide.Ways[n].Where(w => w.metres > 0 && number.ContainsKey(w.to)).Select(w => number[w.to]).ToArray()),
        ];
        int[] spawn = [.. Spawn(Wide, Side.Raiders).Where(number.ContainsKey).Select(n => number[n])];
        Parallel.For(
            0,
            Places.Length,
            i =>
            {
                var seen = new bool[Places.Length];
                foreach (int k in Seen[i])
                    seen[k] = true;
                // Marking these places as done beforehand closes them to the spreading raiders.
                bool[] done = [.. _guardsAt.Select(t => t < 2.6f)]; // nobody comes out of the guards' spawn
                // Spawn places that are already visible are left out, as nobody comes into view
                // there.
                var open = new Stack<int>(spawn.Where(s => !seen[s]));
                var edge = new List<float>();
                while (open.TryPop(out int n))
                    foreach (int m in next[n])
                    {
                        // A place is handled once, so the search ends. The order of visits doesn't
                        // matter, which is why a stack will do.
                        if (done[m])
                            continue;
                        done[m] = true;
                        var d = Spot(m) - Spot(i);
                        // A visible place records its direction and is not pushed, so the raiders
                        // don't spread on through the open.
                        if (seen[m])
                            edge.Add(MathF.Atan2(d.X, d.Z) / Maths.DegToRad);
                        else
                            open.Push(m);
                    }
                edge.Sort();
                // Each gap above 12 degrees ends a group, and the last direction is compared with
                // the first one a turn later. For -175, 10, 15 and 178 the gaps are 185, 5, 163
                // and 7, so there are 2 groups.
                int gaps = edge.Where((a, k) => (k + 1 < edge.Count ? edge[k + 1] : edge[0] + 360) - a > 12).Count();
                // Directions all around without a gap would count 0, so they are raised to 1. Zero
                // is kept for places where nobody comes into view.
                Angles[i] = edge.Count == 0 ? 0 : Math.Max(1, gaps);
            }
        );
        foreach (var s in _sites)
        {
            int[] around = [.. Enumerable.Range(0, Places.Length).Where(i => s.Area.Holds(Spot(i).X, Spot(i).Z, 6))];
            var share = around.GroupBy(i => Angles[i]).OrderBy(g => g.Key).Select(g => $"{g.Key}: {100f * g.Count() / around.Length:F0} %");
            Say($"angles on site {s.Kind} and 6 m around: {string.Join(", ", share)}");
        }
    }

    private void Unreached(out int[] ground)
    {
        var spawn = Spawn(Fine, Side.Guards);
        float[] walking = Fine.From(spawn),
            jumping = Fine.From(spawn, jumps: true);
        float Over(int i) => Fine.Nodes[i].Y - _level.Plan.FloorAt(Fine.Nodes[i].X, Fine.Nodes[i].Z);
        string Where(int i) => $"({Fine.Nodes[i].X:F0}, {Fine.Nodes[i].Z:F0})";
        var all = Enumerable.Range(0, Fine.Nodes.Count);
        // Nodes up to .2 m above the plan's floor count as floor, so tops of objects are not
        // reported. A node of Fine covers .25 by .25 m, hence .0625 m² below.
        int[] lost = [.. all.Where(i => float.IsInfinity(jumping[i]) && Over(i) < .2f)];
        Say($"floor that nobody can reach: {lost.Length * .0625f:F1} m² {string.Join(" ", lost.Select(Where).Distinct().Take(6))}");
        // Perches are reached by jumping but not by walking. They are grouped by coarse squares,
        // so that one object doesn't fill the line with its nodes.
        var perches = all.Where(i => jumping[i] < 1e9f && float.IsInfinity(walking[i]) && Over(i) > 1)
            .GroupBy(i => ((int)(Fine.Nodes[i].X / 2), (int)(Fine.Nodes[i].Z / 2)));
        Say("perches above 1 m that can be jumped on: " + string.Join("  ", perches.Select(g => $"{Where(g.First())} {g.Max(Over):F1} m")));
        ground = [.. all.Where(i => walking[i] < 1e9f)];
    }

    /// <summary>Moves a player along 400 shortest paths, to find places where players get stuck.</summary>
    private void Runs(int[] ground)
    {
        // The fixed seed repeats the same trips for the same ground, so two reports can be
        // compared. The trips are drawn before the parallel part, as Random is not made for
        // several threads.
        var lot = new Random(7);
        var trips = Enumerable.Range(0, 400).Select(_ => (ground[lot.Next(ground.Length)], ground[lot.Next(ground.Length)])).ToArray();
        var stuck = new List<Vector3>();
        double metres = 0;
        int trapped = 0;
        Parallel.ForEach(
            trips,
            trip =>
            {
                var back = new int[Fine.Nodes.Count];
                Array.Fill(back, -1);
                float way = Fine.From([trip.Item1], back: back)[trip.Item2];
                // Both ends can be walked to from the guards' spawn, but that doesn't give a way
                // between them: a start below a drop may have no way back up.
                if (float.IsInfinity(way))
                {
                    Interlocked.Increment(ref trapped);
                    return;
                }
                // The predecessors lead from the end to the start, whose entry is -1, so the list
                // is reversed before the run.
                var path = new List<int> { trip.Item2 };
                while (back[path[^1]] >= 0)
                    path.Add(back[path[^1]]);
                path.Reverse();
                var end = path.Count > 1 ? Fine.Run(path) : null;
                // The lock guards the sum of metres as well as the list. Threads finish in any
                // order, so the eight positions printed may differ between reports.
                lock (stuck)
                {
                    metres += way;
                    if (end != null)
                        stuck.Add(end.Value);
                }
            }
        );
        Say(
            $"400 runs, {metres / 1000:F1} km: {stuck.Count} got stuck, {trapped} began where there is no way back "
                + string.Join(" ", stuck.Take(8).Select(p => $"({p.X:F1}, {p.Y:F1}, {p.Z:F1})"))
        );
    }

    /// <summary>Finds gaps that look passable but are too narrow for a player.</summary>
    private void Slots(int[] ground)
    {
        var slots = new List<Vector3>();
        foreach (int i in ground)
        foreach (var d in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ })
        {
            // Tests the spot one cell beside a walkable node, because a gap too narrow for a
            // player may have no node of its own.
            var p = Fine.Nodes[i] + d * Fine.Cell;
            bool sameFloor = Fine.Floors(p.X, p.Z).Any(y => MathF.Abs(y - p.Y) < .4f);
            // A slot lets a thin probe of .06 m in but not a player. The last condition keeps the
            // spots 1.2 m apart, so a short gap is listed once.
            if (
                sameFloor
                && !Fine.Fits(p, Walker.Radius)
                && Fine.Fits(p, .06f)
                && Width(p) < .7f
                && slots.All(s => Vector3.Distance(s, p) > 1.2f)
            )
                slots.Add(p);
        }
        Say($"slots narrower than a body: {slots.Count} " + string.Join(" ", slots.Select(p => $"({p.X:F1}, {p.Z:F1})")));

        float Width(Vector3 p)
        {
            // Feels its way in steps of .05 m and stops at .7. A free side thus brings its axis to
            // .7 or more, so a spot beside a single wall is not a slot, while .2 m on both sides
            // gives about .4 and is one.
            float Room(Vector3 d)
            {
                float r = 0;
                while (r < .7f && Fine.Fits(p + d * r, .02f))
                    r += .05f;
                return r;
            }
            return MathF.Min(Room(Vector3.UnitX) + Room(-Vector3.UnitX), Room(Vector3.UnitZ) + Room(-Vector3.UnitZ));
        }
    }
}
