using Korvanth.Tests.Game;
using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Settings;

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
        public void Begin(int count) =>
            Initialize(Json.Read<EffectDetails>($$"""{"_highDetailCount":{{count}},"_mediumDetailCount":{{count}}}""")!);

        public void Puff(string key, float at, bool visible) => Emit(key, new(at, 0, 0), Vector3.Zero, visible);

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

        protected override void OnInstanceCreated(string key, ParticleEffect instance) => instance.Name = key;
    }

    [Fact]
    public void What_the_player_has_not_caused_makes_room_first_and_nothing_is_made_while_he_plays()
    {
        var puffs = Puffs.Instance;
        puffs.Begin(2);
        Assert.Equal(4, puffs.Made);
        puffs.Puff("A", 1, visible: true);
        puffs.Puff("B", 2, visible: false);
        puffs.Puff("A", 3, visible: true);
        _client.Step();
        // The stopped one only fades.
        Assert.Contains("A1", puffs.Playing);
        Assert.Contains("A3", puffs.Playing);
        _client.App.Step(0.05);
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
