/*
 * Checks two stores of effects that reuse their places: a pool of particle effects that is filled
 * in advance, and the mesh that holds the bullet holes. For the pool, Puffs derives a small
 * emitter with two keys and a test effect. For the holes, impacts go through SurfaceImpactsEmitter
 * and their positions are read back from the mesh. Both use the x position to tell one effect from
 * another, and step the client so that the effects advance.
 */
using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Tests.World;

public sealed class EffectTests : IDisposable
{
    private readonly Client _client = GameContent.With(
        ("Test/Puff", """<Object Name="Puff"><ParticleEffect Burst="1" Life="1 1" Duration=".1"/></Object>""")
    );

    public EffectTests() => SettingsManager.EnsureCreated();

    public void Dispose() => _client.Dispose();

    private sealed class Puffs : SimpleEffectsEmitter<Puffs, string>
    {
        /// <summary>
        /// High and medium detail get the same count, so the size of the pool is the same for
        /// either of them.
        /// </summary>
        public void Begin(int count) =>
            Initialize(Json.Read<EffectDetails>($$"""{"_highDetailCount":{{count}},"_mediumDetailCount":{{count}}}""")!);

        public void Puff(string key, float at, bool visible) => Emit(key, new(at, 0, 0), Vector3.Zero, visible);

        /// <summary>
        /// Joins name and x position of the running effects in sorted order, for example "A1 A3
        /// B2", so the result does not depend on the order of the children.
        /// </summary>
        public string Playing =>
            string.Join(
                ' ',
                GetComponentsInChildren<ParticleEffect>()
                    .Where(effect => effect.IsPlaying)
                    .Select(effect => $"{effect.Name}{effect.Transform.Position.X}")
                    .Order()
            );

        public int Made => Transform.ChildCount;

        protected override string[] GetKeys() => ["A", "B"];

        protected override ParticleEffect GetTemplate(string key) => Assets.Load<ParticleEffect>("Test/Puff")!;

        /// <summary>
        /// The instances are clones of one template, so the key as a name is what tells them apart
        /// in Playing.
        /// </summary>
        protected override void OnInstanceCreated(string key, ParticleEffect instance) => instance.Name = key;
    }

    [Fact]
    public void The_effects_of_others_are_replaced_first_and_none_are_created_during_play()
    {
        var puffs = Puffs.Instance;
        puffs.Begin(2);
        // Two keys with two instances each exist before the first puff.
        Assert.Equal(4, puffs.Made);
        puffs.Puff("A", 1, visible: true);
        puffs.Puff("B", 2, visible: false);
        puffs.Puff("A", 3, visible: true);
        _client.Step();
        // The stopped effect fades out.
        Assert.Contains("A1", puffs.Playing);
        Assert.Contains("A3", puffs.Playing);
        _client.App.Step(0.05);
        // Mixes keys, visibility and steps so that requests often meet a pool that is still busy.
        // The count afterwards shows that busy instances were reused and none were added.
        for (var i = 0; i < 1000; i++)
        {
            puffs.Puff(i % 3 == 0 ? "A" : "B", i, visible: i % 2 == 0);
            if (i % 7 == 0)
                _client.Step();
        }
        Assert.Equal(4, puffs.Made);
        _client.Step(90);
        Assert.Equal("", puffs.Playing);
    }
}

/// <summary>Bullet marks on walls, with the game's own effects.</summary>
public sealed class BulletMarkTests : IDisposable
{
    private readonly Client _client = new();

    public BulletMarkTests()
    {
        Recipes.Open();
        SettingsManager.EnsureCreated();
        WeaponManager.Instance.Init(WeaponResources.LoadParametersOfIds([WeaponId.Knife]), [], 0);
        SurfaceImpactsEmitter.Instance.Initialize();
        _ = new SceneObject("Eye", typeof(Camera), typeof(MainCamera)) { Tag = "MainCamera" };
    }

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// A hole is a quad of four vertices, and the middle between the opposite corners 0 and 3 is
    /// where the shot hit. Quads whose two corners coincide are unused and are skipped.
    /// </summary>
    private static IEnumerable<float> Holes =>
        BulletHoleDecalsDrawer
            .Instance.GetComponent<MeshRenderer>()!
            .Mesh!.Vertices.Chunk(4)
            .Where(corners => corners[0] != corners[3])
            .Select(corners => MathF.Round((corners[0].X + corners[3].X) / 2));

    /// <summary>
    /// The position doubles as the number of the shot, so Holes can tell which shots left a mark.
    /// The step comes last, before the mesh is read.
    /// </summary>
    private void Shoot(SurfaceType surface, float at, WeaponId weapon = WeaponId.AKR)
    {
        var hit = new SurfaceHit
        {
            point = new(at, 0, 0),
            normal = Vector3.UnitZ,
            surface = surface,
        };
        SurfaceImpactsEmitter.Instance.EmitImpacts(weapon, [hit], ViewMode.FPS, 2);
        _client.Step();
    }

    [Fact]
    public void Every_surface_has_an_impact_effect()
    {
        // Parsing by name throws if a substance has no surface type of the same name.
        var surfaces = Enum.GetNames<Substance>().Select(Enum.Parse<SurfaceType>).ToArray();
        for (var i = 0; i < surfaces.Length; i++)
            Shoot(surfaces[i], i + 1);
        // The knife's position 99 is missing from the expected list, so a hole made by the knife
        // would fail the test.
        Shoot(SurfaceType.Plaster, 99, WeaponId.Knife);
        // Bullets fly through a grate without leaving a mark.
        var marked = surfaces.Select((surface, i) => (surface, At: i + 1f)).Where(s => s.surface != SurfaceType.MetalGrate);
        Assert.Equal(marked.Select(s => s.At), Holes);
    }

    [Fact]
    public void New_bullet_holes_replace_the_oldest()
    {
        var most = 0;
        // Shoots at 1, 2, 3 and so on until the hole at 1 is gone, which finds the capacity
        // without knowing it. The check for zero lets the first shot happen while there are no
        // holes yet.
        for (; most == 0 || Holes.Contains(1); most++)
            Shoot(SurfaceType.Plaster, most + 1);
        // The last shot overwrote one hole, so the capacity is one less than the number of shots.
        // With room for three, the fourth shot takes the first place and the mesh holds 4, 2, 3.
        Assert.Equal(most - 1, Holes.Count());
        Assert.Equal([most, 2, 3], Holes.Take(3));
    }
}
