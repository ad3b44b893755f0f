/*
 * Turns a level and its measured report into navigation data for bots, and writes that as XML. The
 * constructor works in a fixed order: FindPoints spreads the waypoints, close ones are linked,
 * Bridge and Return add points and links where walking still needs them, and Compare rates the
 * result. Entries come before posts, because FindPosts rejects places close to an entry. Links and
 * Drops hold indices into Points, so points are appended but not removed or reordered. Straight
 * decides throughout whether two positions can be joined by a direct walk.
 */
using System.Globalization;
using System.Xml.Linq;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels.Checking;

/// <summary>Computes a level's <see cref="Guide"/>: waypoints with links, posts that bots defend, and spawn points.</summary>
public sealed class GuideMaker
{
    public readonly List<Vector3> Points = [];
    /// <summary>
    /// Indices into Points. A link is walked both ways and stored once, in either order.
    /// </summary>
    public readonly List<(int a, int b)> Links = [];
    public readonly List<(int a, int b)> Drops = []; // from the upper point to the lower one
    public readonly List<(Vector3 at, string site, int angles)> Posts = [];
    public readonly List<Entry> Entries = [];
    public readonly List<Vector3> FreeSpawns = [];
    public readonly string[] Watches;
    public float Detour; // the length of routes along the waypoints, divided by that of the shortest path

    public GuideMaker(Level l, Report r)
    {
        var w = r.Fine;
        // The walk starts from the spawns of both sides together, so open holds the nodes that at
        // least one of them reaches on foot.
        var start = w.From(l.All<Spawn>().SelectMany(s => w.Inside(s.Area)));
        var open = Enumerable.Range(0, w.Nodes.Count).Where(i => start[i] < 1e9f).ToArray();
        FindPoints(l, w, open);
        for (int a = 0; a < Points.Count; a++)
        for (int b = a + 1; b < Points.Count; b++)
            if (Vector3.Distance(Points[a], Points[b]) < 9 && Straight(w, Points[a], Points[b]) && Straight(w, Points[b], Points[a]))
                Links.Add((a, b));
        Bridge(w);
        // Return comes after Bridge, since points added there may already serve lost places. Nodes
        // with an odd number are left out to halve the work.
        Return(w, [.. open.Where(i => i % 2 == 0)]);
        Detour = Compare(w);

        foreach (var site in l.All<Site>())
            Entries.AddRange(EntriesOf(site, l, r));
        foreach (var site in l.All<Site>())
            FindPosts(site, l, r);
        // The turns interleave the sites in proportion to their defenders. With 3 at A and 2 at B
        // the turns are .17, .5, .83 and .25, .75, which gives A B A B A, so any first few bots
        // are spread fairly.
        Watches =
        [
            .. l.All<Site>()
                .SelectMany(site => Enumerable.Range(0, site.Defenders).Select(i => (site.Kind, Turn: (i + 0.5f) / site.Defenders)))
                .OrderBy(watch => watch.Turn)
                .Select(watch => watch.Kind),
        ];
        FindFreeSpawns(l, r);
    }

    /// <summary>The first points are the doors. Each next point is the place farthest from all points so far.</summary>
    private void FindPoints(Level l, Walker w, int[] open)
    {
        bool Roomy(int i, float m) => w.Fits(w.Nodes[i], m);
        foreach (var d in l.All<Door>())
            Points.Add(w.Nodes[w.Nearest(new(d.Box.Centre.X, d.Floor, d.Box.Centre.Y))]);
        var near = w.From(Points.Select(w.Nearest));
        int[] roomy = [.. open.Where(i => Roomy(i, .55f))];
        // Ends when no roomy node is more than 4.5 m from a point, or at 400 points. The new point
        // lies within 2 m of the farthest node in a straight walk, so that node is covered and the
        // loop moves on.
        while (roomy.MaxBy(i => near[i]) is var far && near[far] > 4.5f && Points.Count < 400)
        {
            // Move the point from the corner to the place nearby that has the most space around it.
            var p = w.Nodes[far];
            // Each margin that fits earns 1, and distance costs .2 per metre, below .4 in total,
            // so more space beats closeness. A node 1.5 m away that fits two margins scores 1.7.
            // The far node itself is kept as a candidate, so there is a result even if nothing
            // else qualifies.
            far = roomy
                .Where(i => Vector3.Distance(w.Nodes[i], p) < 2 && (i == far || Straight(w, w.Nodes[i], p)))
                .MaxBy(i =>
                    (Roomy(i, .8f) ? 1 : 0) + (Roomy(i, 1.1f) ? 1 : 0) + (Roomy(i, 1.5f) ? 1 : 0) - Vector3.Distance(w.Nodes[i], p) * .2f
                );
            Points.Add(w.Nodes[far]);
            // One search from the new point is enough, because near already holds the minimum over
            // the earlier points.
            var d = w.From([far]);
            for (int i = 0; i < d.Length; i++)
                near[i] = MathF.Min(near[i], d[i]);
        }
    }

    /// <summary>
    /// Posts are near a site and beside a wall, but not in an entrance. They have few directions to watch, and an entrance in view.
    /// </summary>
    private void FindPosts(Site site, Level l, Report r)
    {
        const float doorway = 2.9f;
        var yard = l.Plan.SpaceAt(site.Area.Centre.X, site.Area.Centre.Y)!;
        // Keeps doors that raiders reach at most about 25 m later than guards. With guards at 40
        // m, raiders at 60 m keep the door and raiders at 70 m drop it.
        var ways = l.All<Door>()
            .Where(d => d.Touches(yard))
            .Select(d => new Vector3(d.Box.Centre.X, d.Floor, d.Box.Centre.Y))
            .Where(c => r.Raiders[r.Fine.Nearest(c)] < r.Guards[r.Fine.Nearest(c)] + 25)
            .ToArray();
        var best = new List<(float score, int i)>();
        for (int i = 0; i < r.Places.Length; i++)
        {
            var p = r.Wide.Nodes[r.Places[i]];
            // Fits must fail here: if a body of .85 m has room, no wall is close enough for cover.
            if (
                !site.Area.Holds(p.X, p.Z, 8)
                || r.Wide.Fits(p, .85f)
                || l.All<Unguarded>().Any(zone => zone.Area.Holds(p.X, p.Z))
                || Entries.Exists(entry => Vector3.Distance(entry.At, p) < doorway)
            )
                continue;
            foreach (var door in ways)
            {
                float d = Vector3.Distance(door, p);
                if (d is < 7 or > 26 || !r.Seen[i].Any(k => Vector3.Distance(r.Wide.Nodes[r.Places[k]], door) < .8f))
                    continue;
                // The lowest score wins, and directions to watch weigh most. Two directions, a
                // door at 20 m and 500 visible places give 8 + 1.8 + 2 = 11.8. A place is listed
                // once for each door that qualifies; the spacing test below drops the repeats.
                best.Add((r.Angles[i] * 4 + MathF.Abs(d - 14) * .3f + r.Seen[i].Length * .004f, i));
            }
        }
        foreach (var (_, i) in best.OrderBy(b => b.score))
        {
            var p = r.Wide.Nodes[r.Places[i]];
            // The limit of five is per site, but the 5 m spacing holds between sites too, so
            // earlier sites choose first.
            if (Posts.Count(q => q.site == site.Kind) >= 5 || Posts.Any(q => Vector3.Distance(q.at, p) < 5))
                continue;
            Posts.Add((p, site.Kind, r.Angles[i]));
        }
    }

    /// <summary>Spawn points are spread over the whole level, where few other places can see them.</summary>
    private void FindFreeSpawns(Level l, Report r)
    {
        // The most hidden places come first, and each accepted point blocks those within 6.5 m, so
        // the spread is greedy.
        foreach (int i in Enumerable.Range(0, r.Places.Length).OrderBy(i => r.Seen[i].Length))
        {
            var p = r.Wide.Nodes[r.Places[i]];
            if (
                FreeSpawns.Count < 30
                && r.Wide.Fits(p, .7f)
                && l.Plan.SpaceAt(p.X, p.Z) is Street or Room
                && IsOnGround(p)
                && !FreeSpawns.Any(q => Vector3.Distance(p, q) < 6.5f)
            )
                FreeSpawns.Add(p);
        }

        // Players spawn up to half a metre from the point, and never on a bridge.
        bool IsOnGround(Vector3 p) =>
            new[] { (-.5f, -.5f), (.5f, -.5f), (-.5f, .5f), (.5f, .5f) }.All(c =>
                MathF.Abs(p.Y - l.Plan.FloorAt(p.X + c.Item1, p.Z + c.Item2)) < .3f
            );
    }

    /// <summary>Writes the guide in the format of the content.</summary>
    public XElement Write()
    {
        var guide = new XElement("Guide");
        guide.Add(new XElement("Points", string.Join("; ", Points.Select(p => Text(p.X, p.Y, p.Z)))));
        guide.Add(new XElement("Links", string.Join("; ", Links.Select(l => $"{l.a} {l.b}"))));
        guide.Add(new XElement("Drops", string.Join("; ", Drops.Select(l => $"{l.a} {l.b}"))));
        guide.Add(new XElement("FreeSpawns", string.Join("; ", FreeSpawns.Select(p => Text(p.X, p.Y, p.Z)))));
        foreach (var post in Posts)
            guide.Add(new XElement("Post", new XAttribute("Site", post.site), new XAttribute("At", Text(post.at.X, post.at.Y, post.at.Z))));
        foreach (var entry in Entries)
            guide.Add(
                new XElement(
                    "Entry",
                    new XAttribute("Site", entry.Site),
                    new XAttribute("Name", entry.Name),
                    new XAttribute("At", Text(entry.At.X, entry.At.Y, entry.At.Z)),
                    new XAttribute("From", Text(entry.From.X, entry.From.Y, entry.From.Z))
                )
            );
        if (Watches.Length > 0)
            guide.Add(new XElement("Watches", string.Join("; ", Watches)));
        return guide;
    }

    /// <summary>
    /// At most two decimals, with a point in any culture: 1.5, 0 and -3.256 become "1.5 0 -3.26".
    /// </summary>
    private static string Text(params float[] numbers) =>
        string.Join(' ', numbers.Select(n => n.ToString("0.##", CultureInfo.InvariantCulture)));

    /// <summary>If the links between two points make a long detour, add the points of the shortest path.</summary>
    private void Bridge(Walker w)
    {
        const float longestDetour = 1.5f;
        const int mostPaths = 8;
        var before = new int[w.Nodes.Count];
        // Points may grow inside the loop, and the new ones then get their turn as start.
        for (int start = 0; start < Points.Count; start++)
        {
            Array.Fill(before, -1);
            var shortest = w.From([w.Nearest(Points[start])], back: before);
            int[] nodes = [.. Points.Select(w.Nearest)];
            for (int i = 0; i < mostPaths; i++)
            {
                // Measured again after each path, because its links also shorten the routes to
                // other points.
                var linked = Along(start);
                // Picks the worst ratio of linked to shortest route among points 5 to 14 m away.
                // An unlinked point has an infinite route and so comes first. With a shortest path
                // of 10 m, a route of 18 m is bridged and one of 14 m ends the loop; -1 means no
                // candidate.
                int end = Enumerable
                    .Range(0, nodes.Length)
                    .Where(point => shortest[nodes[point]] is > 5 and < 14)
                    .DefaultIfEmpty(-1)
                    .MaxBy(point => point < 0 ? 0 : linked[point] / shortest[nodes[point]]);
                if (end < 0 || linked[end] < shortest[nodes[end]] * longestDetour)
                    break;
                var path = new List<Vector3>();
                for (int node = nodes[end]; node >= 0; node = before[node])
                    path.Add(w.Nodes[node]);
                LinkAlong(w, path, start, end);
            }
        }
    }

    /// <summary>Links two points by straight lines from the end of a path back to its start.</summary>
    private void LinkAlong(Walker w, List<Vector3> pathBack, int start, int end)
    {
        int here = end,
            step = 0;
        // Each round jumps to the farthest path node in a straight walk. The very next node is
        // accepted untested, so step grows each time and the loop reaches start.
        while (here != start)
        {
            int farthest = pathBack.Count - 1;
            while (farthest > step + 1 && !Straight(w, pathBack[step], pathBack[farthest]))
                farthest--;
            int previous = farthest == pathBack.Count - 1 ? start : PointNear(w, pathBack[farthest], here);
            // The path is followed backwards, so a player walks from previous to here. That is why
            // the drop runs in this order.
            if (IsDrop(w, Points[previous], Points[here]))
            {
                if (!Drops.Contains((previous, here)))
                    Drops.Add((previous, here));
            }
            else if (!Links.Contains((here, previous)) && !Links.Contains((previous, here)))
                Links.Add((here, previous));
            here = previous;
            step = farthest;
        }
    }

    /// <summary>A point between a place and another point. It is new if there is none nearby.</summary>
    private int PointNear(Walker w, Vector3 place, int other)
    {
        // A known point must connect to the place as well as to the other point, because the next
        // stretch is tested from the place and not from the point.
        int known = Points.FindIndex(point =>
            Vector3.Distance(point, place) < 1.4f
            && point != Points[other]
            && Straight(w, Points[other], point)
            && Straight(w, point, place)
        );
        if (known >= 0)
            return known;
        Points.Add(place);
        return Points.Count - 1;
    }

    private static bool IsDrop(Walker w, Vector3 from, Vector3 to) => from.Y - to.Y > Walker.Step && !Straight(w, to, from);

    /// <summary>
    /// The entrances that attackers can reach from outside without a long detour, and the place before each where they gather.
    /// </summary>
    private static IEnumerable<Entry> EntriesOf(Site site, Level l, Report r)
    {
        const float longestDetour = 1.4f,
            margin = 2;
        var w = r.Fine;
        var yard = l.Plan.SpaceAt(site.Area.Centre.X, site.Area.Centre.Y)!;
        bool IsInYard(Vector3 p) => yard.Box.Holds(p.X, p.Z);
        var spawn = l.All<Spawn>().Where(s => s.Side == Side.Raiders).SelectMany(s => w.Inside(s.Area));
        var back = new int[w.Nodes.Count];
        Array.Fill(back, -1);
        // The yard is shut, so that a route to one entrance can't lead through the site from
        // another.
        var way = w.From(spawn, back: back, shut: n => IsInYard(w.Nodes[n]));
        var openings = l.WaysInto(site)
            .Select(s => (s.Name, Node: w.Nearest(new(s.Box.Centre.X, s.FloorAt(s.Box.Centre.X, s.Box.Centre.Y), s.Box.Centre.Y))))
            .OrderBy(o => way[o.Node])
            .ToArray();
        // If the nearest opening is 40 m away, those below 56 m count. Without openings the filter
        // never runs, so the index 0 is not read.
        foreach (var (name, node) in openings.Where(o => way[o.Node] < way[openings[0].Node] * longestDetour))
        {
            var from = node;
            // Goes back along the raiders' route until the yard can't see the node and a group has
            // room, then at least 2 m more. A route that reaches its spawn ends there.
            while (back[from] >= 0 && (IsSeen(from) || !w.Fits(w.Nodes[from], .8f)))
                from = back[from];
            for (var last = way[from]; back[from] >= 0 && last - way[from] < margin; )
                from = back[from];
            yield return new()
            {
                Site = site.Kind,
                Name = name,
                At = w.Nodes[node],
                From = w.Nodes[from],
            };
        }

        bool IsSeen(int node)
        {
            var place = Enumerable.Range(0, r.Places.Length).MinBy(i => Vector3.DistanceSquared(r.Wide.Nodes[r.Places[i]], w.Nodes[node]));
            return r.Seen[place].Any(k => IsInYard(r.Wide.Nodes[r.Places[k]]));
        }
    }

    /// <summary>A bot that has left the links returns to the nearest point. Add points where that point can't be reached.</summary>
    private void Return(Walker w, int[] places)
    {
        const int most = 120;
        const float reach = 9;
        var otherFloorsAreFar = new Vector3(1, 3, 1);
        // Height counts three times: a point 2 m below counts as 6 m away and loses to one 4 m
        // away on the same floor.
        bool IsLost(int i) => !Straight(w, w.Nodes[i], Points.MinBy(p => ((p - w.Nodes[i]) * otherFloorsAreFar).LengthSquared()));
        var lost = places.AsParallel().AsOrdered().Where(IsLost).ToList();
        // Every round takes at least one place off the list, so it ends even when no point can be
        // joined. Such a place is given up.
        for (int added = 0; added < most && lost.Count > 0; )
        {
            // the place with most of the unreachable places around it
            int at = lost.AsParallel()
                .AsOrdered()
                .Select(i => (Node: i, Near: lost.Count(k => Vector3.DistanceSquared(w.Nodes[i], w.Nodes[k]) < 1)))
                .ToArray()
                .MaxBy(place => place.Near)
                .Node;
            var p = w.Nodes[at];
            int[] next =
            [
                .. Enumerable
                    .Range(0, Points.Count)
                    .Where(i => Vector3.Distance(Points[i], p) < reach && Straight(w, p, Points[i]) && Straight(w, Points[i], p))
                    .OrderBy(i => Vector3.Distance(Points[i], p))
                    .Take(4),
            ];
            lost.Remove(at);
            if (next.Length == 0)
                continue;
            // Points.Count is the index that the new point is about to get, so the links must be
            // added before it.
            Links.AddRange(next.Select(i => (i, Points.Count)));
            Points.Add(p);
            added++;
            lost = [.. lost.AsParallel().AsOrdered().Where(IsLost)];
        }
    }

    /// <summary>
    /// Shortest route along the links from one point to each other, measured flat. Links count both
    /// ways and drops downwards. Points out of reach stay infinite, which Bridge relies on.
    /// </summary>
    private float[] Along(int start)
    {
        var next = Links.Concat(Links.Select(l => (a: l.b, b: l.a))).Concat(Drops).ToLookup(l => l.a, l => l.b);
        var d = new float[Points.Count];
        Array.Fill(d, float.PositiveInfinity);
        d[start] = 0;
        var q = new PriorityQueue<int, float>();
        q.Enqueue(start, 0);
        while (q.TryDequeue(out int n, out float at))
            foreach (int m in next[n])
                if (at + Vector2.Distance(new(Points[n].X, Points[n].Z), new(Points[m].X, Points[m].Z)) is var c && c < d[m])
                {
                    d[m] = c;
                    q.Enqueue(m, c);
                }
        return d;
    }

    /// <summary>Whether a player can walk from one point to another in a straight line.</summary>
    public static bool Straight(Walker w, Vector3 a, Vector3 b)
    {
        float l = Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z)),
            y = a.Y;
        // Samples lie at most .15 m apart: 1 m gives 7 steps. The + 1 also keeps n above zero when
        // both points coincide.
        int n = (int)(l / .15f) + 1;
        for (int i = 1; i <= n; i++)
        {
            var p = Vector3.Lerp(a, b, i / (float)n);
            float best = float.NaN;
            // The walk follows the floor from the last height, so stairs and slopes pass while a
            // ledge above .32 m fails.
            foreach (float f in w.Floors(p.X, p.Z))
                if (MathF.Abs(f - y) < .32f)
                    best = f;
            if (float.IsNaN(best) || !w.Fits(new(p.X, best, p.Z), Walker.Radius - .06f))
                return false;
            y = best;
        }
        // Without this test, a walk that ends under a bridge would count as reaching a point on
        // it.
        return MathF.Abs(y - b.Y) < .3f;
    }

    /// <summary>
    /// Averages the ratio over pairs more than 10 m apart, starting from every seventh point to
    /// save time. A linked route of 25 m against 20 m counts 1.25. A single pair that the links
    /// don't join makes the result infinite, and no pairs give 0.
    /// </summary>
    private float Compare(Walker w)
    {
        double sum = 0;
        int count = 0;
        for (int s = 0; s < Points.Count; s += 7)
        {
            var d = Along(s);
            var real = w.From([w.Nearest(Points[s])]);
            for (int i = 0; i < Points.Count; i++)
                if (real[w.Nearest(Points[i])] is > 10 and < 1e8f and var r)
                {
                    sum += d[i] / r;
                    count++;
                }
        }
        return (float)(sum / Math.Max(1, count));
    }
}
