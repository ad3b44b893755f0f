/*
 * Checks how XML texts become scene objects, records and shared assets. Each test hands its texts
 * to a Client, which writes them to a content folder of its own, and then reads them back through
 * Assets. The private classes are targets for that XML: elements name a class, attributes name a
 * field, and a nested element such as _steps fills a list. The texts _post, _panel and _table
 * belong together, because the post names the other two by path, so a test that loads the post
 * passes all three.
 */
namespace Korvanth.Tests.Engine;

public class ContentTests
{
    private enum Tone
    {
        Plain,
        Loud,
    }

    private sealed class AlarmPost : Component, IAfterLoad
    {
        public float Radius = 3;
        public Tone Tone;
        public int Mask;

        /// <summary>
        /// The type is not nullable and null! is no usable default, so content that leaves this
        /// field out is refused with "_caption must be set". The nullable _table below may stay
        /// unset without a message.
        /// </summary>
        [Field]
        private Caption _caption = null!;

        [Field]
        private AlarmTable? _table;

        [Field]
        private Curve _volume = Curve.One;

        [Field]
        private AlarmStep[] _steps = [];

        [Field]
        private Transform[] _marks = [];

        /// <summary>
        /// Derived by AfterLoad from the steps and not written in the XML. A clone of the post has
        /// the value too.
        /// </summary>
        [Runtime]
        public float Longest;

        public Caption Caption => _caption;
        public AlarmTable? Table => _table;
        public Curve Volume => _volume;
        public AlarmStep[] Steps => _steps;
        public Transform[] Marks => _marks;

        /// <summary>
        /// Needs the steps, so it can only run once the fields are filled. Max throws on an empty
        /// sequence, hence the separate case for no steps. The delays 0.5 and 2 of the post give 2.
        /// </summary>
        public void AfterLoad() => Longest = _steps.Length == 0 ? 0 : _steps.Max(s => s.Delay);
    }

    private sealed class Caption : Component
    {
        public string Text = "";
    }

    private class AlarmStep
    {
        public float Delay;
        public Color Color = Color.White;
        public string Sound = "";
        public Fade Fade = new();
    }

    private sealed class LastStep : AlarmStep
    {
        public bool Ends = true;
    }

    private sealed class Fade
    {
        public float In,
            Out = 0.2f;
    }

    private sealed class AlarmTable : DataAsset
    {
        [Items]
        private List<AlarmStep> _steps = [];
        public AlarmTable? Next;
        public Vector2 Range;

        public List<AlarmStep> Steps => _steps;
    }

    /// <summary>
    /// The XML element is called Doubled, without the ending Recipe. What gets stored under the
    /// path is the table that Make returns: By="2" becomes the range (2, 4).
    /// </summary>
    private sealed class DoubledRecipe : Recipe<AlarmTable>
    {
        public float By;

        protected override AlarmTable Make() => new() { Range = new(By, By * 2) };
    }

    private static readonly (string, string) _panel = (
        "UI/Panel",
        """<Object Name="Panel"><Object Name="Caption"><Caption Text="Usual"/></Object></Object>"""
    );

    /// <summary>
    /// A reference that starts with # is a path inside this file, and "#." is the root itself.
    /// "#Panel/Caption" points into the template that Use brings in further down, so references can
    /// only be resolved after the whole tree exists. The At element changes the caption inside this
    /// use of the template.
    /// </summary>
    private static readonly (string, string) _post = (
        "World/AlarmPost",
        """
        <Object Name="AlarmPost" Layer="Player" Tag="SurfaceType/Metal" Position="1 2 3">
          <AlarmPost Radius="4.5" Tone="Loud" Mask="Player, Fps" _caption="#Panel/Caption" _table="World/Table" _volume="0:0 0.2:1 1:0.5" _marks="#Panel; #.">
            <_steps>
              <Item Delay="0.5" Sound="event:/World/Beep"/>
              <LastStep Delay="2" Color="#FF3030CC"><Fade In="0.1"/></LastStep>
            </_steps>
          </AlarmPost>
          <Object Name="Lamp" Euler="0 90 0" Active="false"/>
          <Use Template="UI/Panel" Position="0 1.6 0.2">
            <At Path="Caption"><Caption Text="ALARM"/><Object Name="Line"/></At>
          </Use>
        </Object>
        """
    );

    /// <summary>
    /// Next names the table itself, so loading must cope with a cycle and hand out the instance
    /// that is still being filled.
    /// </summary>
    private static readonly (string, string) _table = (
        "World/Table",
        """<AlarmTable Range="1.5 2" Next="World/Table"><AlarmStep Delay="1"/><LastStep/></AlarmTable>"""
    );

    [Fact]
    public void A_content_file_creates_objects_with_fields_references_and_templates()
    {
        using var client = new Client(null, _post, _panel, _table);
        var post = Assets.Load<AlarmPost>("World/AlarmPost")!;
        // A mask has one bit for each layer named: Player is layer 12 and Fps is layer 8, which
        // gives 1 << 12 | 1 << 8.
        Assert.Equal((4.5f, Tone.Loud, 1 << 12 | 1 << 8, 12), (post.Radius, post.Tone, post.Mask, post.SceneObject.Layer));
        Assert.Equal(("AlarmPost", "SurfaceType/Metal", new Vector3(1, 2, 3)), (post.Name, post.SceneObject.Tag, post.Transform.Position));
        Assert.Equal(("ALARM", 2f, 0.5f), (post.Caption.Text, post.Longest, post.Volume.Evaluate(1)));
        // Item stands for the element type of the list, while LastStep picks a derived class.
        // Fade.Out keeps its default of 0.2 where the XML does not mention it.
        Assert.True(post.Steps is [{ Sound: "event:/World/Beep", Fade.Out: 0.2f }, LastStep { Ends: true, Fade.In: 0.1f }]);
        Assert.Equal([post.Transform.Find("Panel")!, post.Transform], post.Marks);
        Assert.False(post.Transform.Find("Lamp")!.SceneObject.ActiveSelf);
        Assert.NotNull(post.Transform.Find("Panel/Caption/Line"));
        // The post changed its own caption to "ALARM"; the template must still say "Usual".
        Assert.Equal("Usual", Assets.Load<SceneObject>("UI/Panel")!.GetComponentInChildren<Caption>()!.Text);
        Assert.True(post.Table is { Steps: [{ Delay: 1 }, LastStep] } && ReferenceEquals(post.Table.Next, post.Table));
    }

    [Fact]
    public void All_mistakes_are_reported_together_with_file_line_class_and_field()
    {
        using var client = new Client(
            null,
            _panel,
            (
                "Bad",
                """
                <Object Name="Bad">
                  <AlarmPost Radus="1" Tone="Lout" _table="UI/Pannel"/>
                  <AlarmPots/>
                  <AlarmPost _caption="#Lamp" Radius="high"/>
                </Object>
                """
            ),
            ("Broken", "<Object>")
        );
        var message = Assert.Throws<ContentException>(() => Assets.Load<SceneObject>("Bad")).Message.Split('\n');
        string[] expected =
        [
            """Bad.xml:3: there is no Component called AlarmPots; did you mean "AlarmPost"?""",
            """Bad.xml:2: AlarmPost has no field "Radus"; did you mean "Radius"?""",
            """Bad.xml:2: AlarmPost.Tone cannot be "Lout": Tone has no "Lout"; did you mean "Loud"?""",
            """Bad.xml:2: AlarmPost._table cannot be "UI/Pannel": there is no AlarmTable""",
            """Bad.xml:2: AlarmPost._caption must be set""",
            """Bad.xml:4: AlarmPost._caption cannot be "#Lamp": no object of this file has that path""",
            """Bad.xml:4: AlarmPost.Radius cannot be "high": expected a number""",
            """Bad.xml:4: AlarmPost._caption must be set""",
        ];
        Assert.Equal(expected, message);
        Assert.Contains("Broken.xml:1", Assert.Throws<ContentException>(() => Assets.Load<SceneObject>("Broken")).Message);
    }

    [Fact]
    public void Assets_are_found_by_path_and_type()
    {
        using var client = new Client(
            null,
            _post,
            _panel,
            _table,
            ("World/Small", """<Assets><Doubled Path="World/A/Two" By="2"/><AlarmTable Path="World/A/One" Range="1 1"/></Assets>""")
        );
        // A wrong type or a wrong case in the path gives null and no exception.
        Assert.Null(Assets.Load<AlarmTable>("UI/Panel"));
        Assert.Null(Assets.Load<AlarmTable>("world/table"));
        Assert.Null(Assets.Load<AlarmPost>("UI/Panel"));
        Assert.Same(Assets.Load<DataAsset>("World/Table"), Assets.Load<AlarmTable>("World/Table"));
        // The result is sorted by path, not by place in the file: World/A/One, World/A/Two,
        // World/Table, although Two is written first.
        Assert.Equal(["One", "Two", "Table"], Assets.LoadAll<AlarmTable>("World").Select(t => t.Name));
        Assert.Equal(new Vector2(2, 4), Assets.LoadAsync<AlarmTable>("World/A/Two").Result!.Range);
        Assert.Single(Assets.LoadAll<AlarmPost>(""));
    }

    [Fact]
    public void Only_unused_assets_are_released()
    {
        using var client = new Client(null, _post, _panel, _table, ("World/Alone", """<AlarmTable Range="3 4"/>"""));
        // The copy refers to World/Table and is used again below, which keeps that table loaded
        // through ReleaseUnused.
        var copy = EngineObject.Clone(Assets.Load<AlarmPost>("World/AlarmPost")!);
        var gone = LoadAlone();
        Assets.ReleaseUnused();
        GC.Collect();
        Assert.False(gone.TryGetTarget(out _));
        Assert.Same(copy.Table, Assets.Load<AlarmTable>("World/Table"));
        Assert.Equal(3, Assets.Load<AlarmTable>("World/Alone")!.Range.X);
    }

    /// <summary>
    /// Must stay a separate method that is not inlined. Otherwise the test's own stack frame could
    /// keep a strong reference to the table, and the collector would not free it.
    /// </summary>
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private static WeakReference<AlarmTable> LoadAlone() => new(Assets.Load<AlarmTable>("World/Alone")!);

    [Fact]
    public void A_copy_has_its_own_objects_and_records_but_shares_assets()
    {
        using var client = new Client(null, _post, _panel, _table);
        var post = Assets.Load<AlarmPost>("World/AlarmPost")!;
        var copy = EngineObject.Clone(post);
        Assert.Equal(("AlarmPost", 12, "ALARM", 2f), (copy.Name, copy.SceneObject.Layer, copy.Caption.Text, copy.Longest));
        Assert.True(copy.Caption.Transform.Parent!.Parent == copy.Transform && copy.Running && !post.Running);
        Assert.Same(post.Table, copy.Table);
        Assert.NotSame(post.Steps[1].Fade, copy.Steps[1].Fade);
        Assert.True(copy.Steps[1] is LastStep { Fade.In: 0.1f });
        // References to objects inside the copied tree are redirected to the copy's own objects.
        Assert.Equal([copy.Transform.Find("Panel")!, copy.Transform], copy.Marks);
        // The post's position (1, 2, 3) plus the panel's offset (0, 1.6, 0.2).
        Assert.Equal(new Vector3(1, 3.6f, 3.2f), copy.Marks[0].Position);
        Assert.Equal(Scenes.Active, copy.SceneObject.Scene);
        Assert.False(copy.Transform.Find("Lamp")!.SceneObject.ActiveSelf);

        // This copies one component onto the same object. The caption is not part of what is
        // copied, so both components refer to the same one.
        var second = copy.SceneObject.AddCopy(copy);
        Assert.Equal((copy.Caption, 4.5f), (second.Caption, second.Radius));
    }

    private sealed class Paints : IAssetSource
    {
        public IEnumerable<(string Path, Type Type)> Assets => [("Paints/Red", typeof(Material)), ("Paints/None", typeof(Material))];

        /// <summary>
        /// Paints/None is listed as an asset but yields null, so Load must return null for it and
        /// LoadAll must leave it out.
        /// </summary>
        public EngineObject? Make(string path) => path == "Paints/Red" ? new Material { Color = new(1, 0, 0) } : null;
    }

    [Fact]
    public void Generated_assets_are_found_like_those_in_files()
    {
        using var client = new Client(
            null,
            ("Paints/Blue", """<Material Color="#0000FF"/>"""),
            ("Wall", """<Object><MeshRenderer Materials="Paints/Red; Paints/Blue"/></Object>""")
        );
        Assets.AddSource(new Paints());
        var red = Assets.Load<Material>("Paints/Red")!;
        Assert.Equal(("Red", new Color(1, 0, 0)), (red.Name, red.Color));
        Assert.Same(red, Assets.Load<MeshRenderer>("Wall")!.Materials[0]);
        Assert.Equal(["Blue", "Red"], Assets.LoadAll<Material>("Paints").Select(m => m.Name));
        Assert.True(Assets.Load<Material>("Paints/None") == null && Assets.Load<Texture>("Paints/Red") == null);
        // Until it is unloaded, the generated material is shared like one from a file; afterwards
        // the source has to make a new one.
        Assets.Unload(red);
        Assert.NotSame(red, Assets.Load<Material>("Paints/Red"));
    }
}
