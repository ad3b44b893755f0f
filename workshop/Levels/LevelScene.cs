/*
 * Turns a level's pieces into an XML tree of objects, with attributes for place, layer and tag and
 * child elements for components. Write runs the steps one after another, and they all append to
 * the shared _scene, mostly through Add. The Object helpers place an element, Part makes a
 * component, and Text and Yaw bring numbers into the form of the attributes. Part gives null when
 * the game's classes are unknown, so a step either leaves early by HasGame or relies on
 * XElement.Add ignoring null.
 */
using System.Globalization;
using System.Xml.Linq;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>
/// Writes a level as a scene of the content, with its collisions, rules, sounds and waypoints. Only this class knows which component
/// belongs to which piece of a level.
/// </summary>
internal sealed class LevelScene(Level level)
{
    private readonly XElement _scene = new("Scene");
    private readonly string _path = "Levels/" + level.Name;

    /// <summary>
    /// Fills _scene and returns that same element, so use an instance for one call: a second call
    /// would add everything again to the tree that was already handed out.
    /// </summary>
    public XElement Write()
    {
        Add(Object("Town"), Part("LevelPicture", ("Level", _path)));
        var solid = Add(Object("Solid"));
        foreach (var shape in level.Shapes)
            Collision(solid, shape);
        Occluders();
        Zones();
        Barriers();
        Sounds();
        Leaves();
        foreach (var flag in level.All<Flag>())
            Add(Object("Flag", level.Ground(flag)), Part("FlagSpawnPoint", ("_team", Team(flag.Side))));
        foreach (var view in level.All<Spectator>())
        {
            // Object writes only the yaw, so Euler is set again below, this time with the pitch.
            var at = Object("Spectator", level.Ground(view));
            at.SetAttributeValue("Tag", LevelTags.CameraDefaultPosition);
            at.SetAttributeValue("Euler", Text(view.Pitch, Yaw(view.Spot), 0));
            Add(at);
        }
        Cameras();
        foreach (var weapon in level.All<PickUp>())
            Add(Object("PickUp", level.Ground(weapon)), PickupPoint(weapon));
        Throwing();
        Fixtures();
        Guide();
        return _scene;
    }

    /// <summary>The cameras of spectators, at the places from which the level's pictures are taken.</summary>
    private void Cameras()
    {
        // Views after the first six, in the level's order, get no camera.
        const int most = 6;
        var all = Object("Cameras");
        all.SetAttributeValue("Tag", LevelTags.SpectatorCamera);
        foreach (var view in level.All<View>().Take(most))
        {
            // The height is multiplied in after the ground matrix, so it lifts the camera straight
            // up whichever way the view is turned.
            var at = Object(view.Name, level.Ground(view) * Matrix4x4.CreateTranslation(0, view.High, 0));
            at.SetAttributeValue("Euler", Text(view.Pitch, Yaw(view.Spot), 0));
            all.Add(at);
        }
        Add(all);
    }

    private static XElement? PickupPoint(PickUp at) =>
        Part("WeaponPickupPoint", ("_weaponId", at.Weapon), ("_distance", Text(at.Reach)), ("_shownAt", Text(0, at.High, 0)));

    /// <summary>
    /// Adds a shape to the layers in which it is needed: one for players and grenades, one for shots, and one for scorch marks.
    /// </summary>
    private static void Collision(XElement solid, Shape shape)
    {
        // Players and shots get objects of their own, because stairs differ for them. A flat shape
        // that stops both gives two equal colliders, one in each layer. A staircase of six steps
        // gives players one slope and six foundations, and shots six upright steps.
        foreach (
            var (stops, layer) in ((Stops, string)[])
                [(Stops.People, nameof(SceneLayer.Default)), (Stops.Shots, nameof(SceneLayer.BulletLayer))]
        )
            if ((shape.Stops & stops) != 0)
                foreach (
                    var o in shape.Rise <= 0 ? [Upright(shape)]
                    : stops == Stops.People ? [Ramp(shape), .. StepsOf(shape).Select(Foundation)]
                    : StepsOf(shape).Select(Upright)
                )
                {
                    o.SetAttributeValue("Layer", layer);
                    o.SetAttributeValue("Tag", LevelTags.OfSurface(shape.Substance));
                    solid.Add(o);
                }
        // The object for marks comes on top of those above and has no surface tag. A shape that
        // lets shots through gets none.
        if ((shape.Stops & Stops.Shots) == 0 || !TakesScorch(shape))
            return;
        var marked = Upright(shape);
        marked.SetAttributeValue("Layer", nameof(SceneLayer.DecalsLayer));
        solid.Add(marked);
    }

    /// <summary>Whether the shape is a floor or a wall that is large enough for a scorch mark.</summary>
    private static bool TakesScorch(Shape shape)
    {
        const float room = 2.4f;
        // Counts the sides of at least 2.4. A wall of 4 × 3 × 0.2 has two and takes marks; a post
        // of 0.5 × 3 × 0.5 has one and does not.
        int wide = (shape.Size.X >= room ? 1 : 0) + (shape.Size.Y >= room ? 1 : 0) + (shape.Size.Z >= room ? 1 : 0);
        return !shape.Round && shape.Rise == 0 && wide >= 2;
    }

    /// <summary>The single steps of a staircase. Shots and ragdolls collide with them.</summary>
    private static IEnumerable<Shape> StepsOf(Shape shape)
    {
        var count = Pieces.Stairs.StepsIn(shape.Rise);
        // The steps rise towards the staircase's own +Z. With a length of 3, a rise of 1.2 and six
        // steps, the tread is 0.5: the first step lies at -1.25 and is 0.2 higher than Size.Y, the
        // last lies at 1.25 and has the full 1.2. The shift is multiplied in before shape.At, so
        // it follows the turn of the staircase.
        var tread = shape.Size.Z / count;
        for (var i = 0; i < count; i++)
            yield return shape with
            {
                At = Matrix4x4.CreateTranslation(0, 0, (i + 0.5f) * tread - shape.Size.Z / 2) * shape.At,
                Size = new(shape.Size.X, shape.Size.Y + shape.Rise * (i + 1) / count, tread),
                Rise = 0,
            };
    }

    /// <summary>Fills the space below a step. The slope above is thin, and without this, players could walk in under the stairs.</summary>
    private static XElement Foundation(Shape step)
    {
        // The slope passes through the foot of each riser, so a step's front edge stands one riser
        // above it. Taking 0.3 off the top keeps the block under the slope as long as a riser is
        // no higher than that.
        const float belowSlope = 0.3f;
        return Upright(step with { Size = step.Size - new Vector3(0, belowSlope, 0) });
    }

    /// <summary>
    /// Expects At in the middle of the shape's underside, which is why the box's centre is half the
    /// height up. Rise is not looked at, so stairs must be split into steps first. Of the rotation,
    /// only the yaw is kept.
    /// </summary>
    private static XElement Upright(Shape shape)
    {
        var o = Object("", shape.At);
        if (shape.Round)
        {
            o.SetAttributeValue("Scale", Text(shape.Size));
            o.Add(Part("MeshCollider", ("Mesh", "Levels/Drum"), ("Convex", "true")));
        }
        else
            o.Add(Part("BoxCollider", ("Center", Text(0, shape.Size.Y / 2, 0)), ("Size", Text(shape.Size))));
        return o;
    }

    /// <summary>The slope on which players walk up a staircase. Its upper side runs along the steps.</summary>
    private static XElement Ramp(Shape shape)
    {
        const float thick = 0.5f;
        // With a rise of 3 over a length of 4, the slope is about 36.9 degrees and the box is 4 /
        // 0.8 = 5 long.
        var slope = MathF.Atan2(shape.Rise, shape.Size.Z);
        var turn = Maths.Euler(-slope * Maths.RadToDeg, Yaw(shape.At), 0);
        var top = shape.At.Translation + new Vector3(0, shape.Size.Y + shape.Rise / 2, 0);
        // Built without the Object helper, which would drop the pitch.
        var o = new XElement("Object");
        // The variable top is the middle of the walking surface. The box is centred on its
        // position, so it moves back by half its thickness along its own tilted up axis. Moving it
        // straight down would leave the surface off the line of the stairs.
        o.SetAttributeValue("Position", Text(top - Vector3.Transform(Vector3.UnitY, turn) * thick / 2));
        o.SetAttributeValue("Euler", Text(-slope * Maths.RadToDeg, Yaw(shape.At), 0));
        o.Add(Part("BoxCollider", ("Size", Text(shape.Size.X, thick, shape.Size.Z / MathF.Cos(slope)))));
        return o;
    }

    private void Occluders()
    {
        var all = Add(Object("Occluders"));
        foreach (var box in level.Plan.Masses())
        {
            var o = new XElement("Object", new XAttribute("Layer", nameof(SceneLayer.DynamicOcclusion)));
            // Each box reaches from height 0 to 5, whatever the height of the floor around it.
            o.SetAttributeValue("Position", Text(box.Centre.X, 2.5f, box.Centre.Y));
            o.Add(Part("BoxCollider", ("Size", Text(box.Width, 5, box.Depth)), ("IsTrigger", "true")), Part("Occluder"));
            all.Add(o);
        }
    }

    /// <summary>The modes in which signs mark the bomb sites.</summary>
    private const string BombModes = "Defuse; RankedDefuse; ClanRankedDefuse; Escalation";

    private const float SignHeight = 2.4f;
    private const float LowestBarrier = 3;

    private void Zones()
    {
        foreach (var zone in level.All<Zone>())
        {
            // Zones of other kinds, such as Sound, get null here and are left to other steps.
            XElement? rule = zone switch
            {
                Spawn spawn => Part("TeamSpawnZone", ("_team", Team(spawn.Side))),
                Shop shop => Part("WeaponBuyZone", ("_team", Team(shop.Side))),
                Site site => Part("BombSite", ("_type", site.Kind)),
                HatZone => Part("SantaClauseSpawnZone"),
                SiteSpawn spawn => Part("BombSiteSpawnZone", ("_team", Team(spawn.Side)), ("_type", spawn.Kind)),
                _ => null,
            };
            // A hill has no component in any case and is known by its tag. A hat zone is kept even
            // when its component is null, so without the game these two kinds are still written
            // while the others drop out.
            if (rule == null && zone is not (Hill or HatZone))
                continue;
            var o = Object(zone);
            o.Add(rule);
            if (zone is Hill)
                o.SetAttributeValue("Tag", LevelTags.CaptureZone);
            AddIn(zone.Modes, o);
            // The sign is added separately from the zone, because its modes are fixed while the
            // zone's come from the level.
            if (zone is Site marked && HasGame)
                AddIn(BombModes, Sign(marked));
        }
    }

    /// <summary>
    /// Puts an object straight into the scene if it is for all modes, or if there is no game to
    /// tell modes apart. Otherwise it goes into a new parent that carries the modes, one parent for
    /// each call.
    /// </summary>
    private void AddIn(string modes, XElement o)
    {
        if (modes == "" || !HasGame)
            Add(o);
        else
            Add(Object(modes), new XElement("GameModeZones", Part("_gameModes", ("Values", modes))), o);
    }

    /// <summary>
    /// Invisible walls in all entrances to the sites. They are active while the attackers prepare and the defenders wait.
    /// </summary>
    private void Barriers()
    {
        if (!HasGame)
            return;
        var barriers = Add(Object("Barriers"), Part("EscalationColliders"));
        // Set on the parent, so one switch covers all the walls below it.
        barriers.SetAttributeValue("Active", "false");
        foreach (var way in level.All<Site>().SelectMany(level.WaysInto))
        {
            var (x, z) = (way.Box.Centre.X, way.Box.Centre.Y);
            // A way with a ceiling of 0 gets a wall 3 high, one with a ceiling of 4.5 a wall of
            // 4.5.
            var size = new Vector3(way.Box.Width, MathF.Max(way.Ceiling, LowestBarrier), way.Box.Depth);
            barriers.Add(Upright(new Shape(Matrix4x4.CreateTranslation(x, way.FloorAt(x, z), z), size, Substance.Concrete)));
        }
    }

    private XElement Sign(Site site)
    {
        var (x, z) = (site.Area.Centre.X, site.Area.Centre.Y);
        var sign = new XElement("Use", new XAttribute("Template", "Match/SiteMarker"));
        sign.SetAttributeValue("Position", Text(x, level.Plan.FloorAt(x, z) + SignHeight, z));
        sign.Add(new XElement("ObjectMarkerTrigger", Part("_visuals", ("IconSprite", "Icons/Site" + site.Kind))));
        return sign;
    }

    private void Sounds()
    {
        // The bed carries the default sound and is the parent of the zones with sounds of their
        // own. It is written even if the level has no such zone.
        var bed = Add(Object("AmbientSound"));
        bed.SetAttributeValue("Tag", LevelTags.OfSound("LevelDefault"));
        foreach (var sound in level.All<Sound>())
        {
            var o = Object(sound);
            o.SetAttributeValue("Tag", LevelTags.OfSound(sound.Kind));
            // No size is given, because Object(Zone) already put the extents into Scale.
            o.Add(Part("BoxCollider", ("IsTrigger", "true")));
            o.SetAttributeValue("Layer", nameof(SceneLayer.AmbientSoundZoneLayer));
            bed.Add(o);
        }
    }

    /// <summary>Leaves fall from the plants on the walls.</summary>
    private void Leaves()
    {
        if (!HasGame)
            return;
        foreach (var vine in level.All<Vine>())
        {
            var leaves = new XElement("Use", new XAttribute("Template", "Effects/Leaves"), new XAttribute("Name", "Leaves"));
            leaves.SetAttributeValue("Position", Text(level.Ground(vine).Translation));
            _scene.Add(leaves);
        }
    }

    /// <summary>
    /// The gates and pools of modes in which players throw something. Without the game's classes, they are objects without components.
    /// </summary>
    private void Throwing()
    {
        foreach (var gate in level.All<Gate>())
        {
            // Name and points run together: a gate "Left" with 10 points becomes "Left10".
            var o = Object($"{gate.Name}{gate.Points}", level.Ground(gate));
            if (Part("HalloweenGate", ("_team", Team(gate.Side)), ("_radius", Text(gate.Radius))) is { } rule)
            {
                o.SetAttributeValue("Layer", nameof(SceneLayer.CustomGameComponent));
                o.Add(Part("BoxCollider", ("Size", Text(gate.Radius * 2, gate.Radius * 2, 0.1f)), ("IsTrigger", "true")), rule);
            }
            Add(o);
        }
        foreach (var pool in level.All<Pool>())
            Add(Object(pool.Name, level.Ground(pool)));
    }

    private void Fixtures()
    {
        if (!HasGame)
            return;
        foreach (var fixture in level.All<Fixture>())
        {
            var o = Object(fixture.Name, level.Ground(fixture));
            // Object supplies name, position and yaw; renaming the element then makes it a use of
            // a template.
            o.Name = "Use";
            o.SetAttributeValue("Template", fixture.Template);
            _scene.Add(o);
        }
    }

    private void Guide()
    {
        // A level without a guide is valid and gets neither waypoints nor free spawns.
        var guide = Assets.Load<Guide>(_path + "_Guide");
        if (guide == null)
            return;
        Add(Object("Ways"), Part("WayPoints", ("Guide", _path + "_Guide")));
        var free = Add(Object("FreeSpawns"));
        foreach (var at in guide.FreeSpawns)
        {
            // The middle is 1 above the point and the height is 2, so the zone stands on the
            // point.
            var o = Object("", Matrix4x4.CreateTranslation(at + new Vector3(0, 1, 0)));
            o.SetAttributeValue("Scale", "1 2 1");
            o.Add(Part("RandomSpawnZone"));
            free.Add(o);
        }
    }

    /// <summary>
    /// Null parts are ignored by XElement.Add. The element must not have a parent yet: XElement
    /// would then insert a copy, and what callers add to the returned element afterwards would not
    /// reach the scene.
    /// </summary>
    private XElement Add(XElement o, params ReadOnlySpan<XElement?> inside)
    {
        foreach (var part in inside)
            o.Add(part);
        _scene.Add(o);
        return o;
    }

    /// <summary>
    /// Takes only the translation and the yaw from the matrix. Callers that need a pitch overwrite
    /// Euler, and without a matrix neither attribute is written.
    /// </summary>
    private static XElement Object(string name, in Matrix4x4? at = null)
    {
        var o = new XElement("Object");
        if (name != "")
            o.SetAttributeValue("Name", name);
        if (at is not { } place)
            return o;
        o.SetAttributeValue("Position", Text(place.Translation));
        if (Yaw(place) != 0)
            o.SetAttributeValue("Euler", Text(0, Yaw(place), 0));
        return o;
    }

    /// <summary>In metres. Zones reach below the ground, so that they contain what lies on it.</summary>
    private const float BelowFloor = 0.2f;

    /// <summary>An object for a zone. Its position is the middle of the zone and its scale the size.</summary>
    private XElement Object(Zone zone)
    {
        var (area, floor) = (zone.Area, level.Plan.FloorAt(zone.Area.Centre.X, zone.Area.Centre.Y));
        // With the floor at 0 and High at 3, the zone is 3.2 high and its middle is at 1.4, so it
        // reaches from -0.2 to 3.
        var high = zone.High + BelowFloor;
        var middle = floor + zone.High - high / 2;
        var o = Object(zone.GetType().Name, Matrix4x4.CreateTranslation(area.Centre.X, middle, area.Centre.Y));
        o.SetAttributeValue("Scale", Text(area.Width, high, area.Depth));
        var facing = zone switch
        {
            Spawn spawn => spawn.Facing,
            SiteSpawn spawn => spawn.Facing,
            _ => 0,
        };
        if (facing != 0)
        {
            o.SetAttributeValue("Euler", Text(0, facing, 0));
            // Scale applies along the object's own axes. An area 4 wide and 6 deep that faces 90
            // needs a scale of 6 by 4 to cover the same ground after the turn; at 180 nothing
            // changes.
            if (facing % 180 != 0)
                o.SetAttributeValue("Scale", Text(area.Depth, high, area.Width));
        }
        return o;
    }

    /// <summary>Tools and tests can load levels without the game. The objects then have no components.</summary>
    private static bool HasGame => Assets.Knows("GameModeZones");

    /// <summary>A component, or null without the game.</summary>
    private static XElement? Part(string name, params ReadOnlySpan<(string, string)> fields)
    {
        // Names that begin with an underscore are fields that hold values of their own, not
        // components, so they are not looked up. With the game present, an unknown component stops
        // the writing instead of being left out silently.
        if (name[0] != '_' && !Assets.Knows(name))
            return HasGame ? throw new FormatException($"There is no component \"{name}\".") : null;
        var part = new XElement(name);
        foreach (var (field, value) in fields)
            part.SetAttributeValue(field, value);
        return part;
    }

    private static string Team(Side side) => side == Side.Guards ? "Ct" : "Tr";

    /// <summary>
    /// The third row of the matrix is where the local Z axis points; if that is +X, the yaw is 90.
    /// Results lie between -180 and 180. Rounding removes tiny remainders, so that Object's
    /// comparison with 0 works.
    /// </summary>
    private static float Yaw(in Matrix4x4 m) => MathF.Round(MathF.Atan2(m.M31, m.M33) * Maths.RadToDeg, 3);

    private static string Text(Vector3 v) => Text(v.X, v.Y, v.Z);

    /// <summary>
    /// The invariant culture keeps the point as decimal sign on every machine: 0, 2.5 and -1 give
    /// "0 2.5 -1".
    /// </summary>
    private static string Text(params float[] numbers) =>
        string.Join(' ', numbers.Select(n => n.ToString("0.####", CultureInfo.InvariantCulture)));
}
