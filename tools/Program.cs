using Korvanth.Tools;
using Korvanth.Tools.Sounds;

// dotnet run --project tools -- COMMAND …        pictures go into out/
// Without a screen: xvfb-run -a -s "-screen 0 1280x720x24" dotnet run --project tools -- COMMAND …
Command[] commands =
[
    new("cast", "", "everybody who can be played", MotionPictures.Everybody),
    new("look", "WEAPON STATE TIME…", "moments of a move as its owner sees them; a time runs from 0 to 1", MotionPictures.Look),
    new("duels", "[all]", "who wins with which gun", GunBalance.Duels),
    new("fire", "GUN [aim] [run] [seen] [SECONDS]", "a burst, frame by frame, as its owner sees it, or as others do", GunPictures.Fire),
    new("recoil", "[GUN…]", "where the rounds of a whole magazine go", RecoilSheet.Draw),
    new(
        "level",
        "NAME [VIEW…] [X,Z,YAW,PITCH] [X,Z:X,Z] [SCREEN] [fine]",
        "a level from the places that its text names, or from others; X,Z:X,Z looks at a raider; fine: in its finished light",
        LevelPictures.Draw
    ),
    new("photograph", "NAME VIEW", "the picture of a level for menus and loading pages, into the content", LevelPictures.Photograph),
    new("plan", "NAME", "a level's times, sight lines and faults; also writes its guide for bots", LevelPlans.Check),
    new("show", "PATH…", "templates, screens, meshes, textures and sprites of the content, each alone", AssetPictures.Draw),
    new(
        "sound",
        "MOMENT… or event:/…",
        "scripted moments of the game as one hears them, or the single takes of events",
        SoundRecordings.Make
    ),
    new(
        "inspect",
        "ITEM…",
        "items as one turns them in the hand: by name, with +STICKER and +CHARM; a number turns them",
        ItemPicture.Draw
    ),
    new("menu", "[SCREEN]", "the menu's terrace, and a screen before it", MenuPicture.Draw),
    new("rank", "[SECONDS]", "the rank screen after a made-up match, so long after it has opened", RankPicture.Draw),
    new("effects", "SECONDS PATH…", "effects side by side in Saltgate, after some time", EffectPictures.Draw),
    new("shots", "[LEVEL] [METRES]", "what shots do to each surface of a level, from this distance", ShotPictures.Draw),
    new("fall", "[flat] [stairs] [wall] [running] [crouched] [BONE]", "how somebody falls when he is shot there", FallPictures.Draw),
    new("people", "[own] [MOVEMENT…] [WEAPON]", "how somebody moves, from four sides or through his own eyes", PeoplePictures.Draw),
    new("hands", "[others] [WEAPON…]", "weapons in somebody's hands, as he sees them or as others do", HandPictures.Draw),
    new("company", "COUNT SECONDS [LEVEL]", "so many others run about in the level that you play", Company.Keep),
    new(
        "schema",
        "[CLASS]",
        "out/content.xsd, with which editors complete the content's texts; names fields without a comment",
        SchemaFile.Write
    ),
    new("list", "[FOLDER]", "what the content has", AssetPictures.List),
    new("compare", "PICTURE PICTURE", "how different two pictures look, and where", PictureComparison.Compare),
    new("hitboxes", "[MODEL]", "the hit boxes of a model whose bones have colliders, as text for the content", HitboxSheet.Write),
    new("messages", "[NAME BYTES]", "all network messages, or one that is read from hexadecimal bytes", MessageSheet.Read),
];

var quality = args.FirstOrDefault(a => a is "low" or "medium" or "high");
var size = args.FirstOrDefault(a => a.Split('x') is [var width, var height] && int.TryParse(width, out _) && int.TryParse(height, out _));
string[] words = [.. args.Where(a => a != quality && a != size)];
if (words.Length == 0 || commands.FirstOrDefault(c => c.Name == words[0]) is not { } command)
{
    foreach (var c in commands)
        Console.WriteLine($"{c.Name + ' ' + c.Takes, -27} {c.Does}");
    Console.WriteLine("The words low, medium and high (quality) may stand anywhere, and a size: 1680x1050.");
    return 1;
}
using var studio = new Studio(quality, size);
try
{
    return command.Run(studio, words[1..]) ? 0 : 1;
}
catch (ContentException mistakes)
{
    Console.WriteLine(mistakes.Message);
    return 1;
}

/// <param name="Takes">What may follow the name.</param>
internal sealed record Command(string Name, string Takes, string Does, Func<Studio, string[], bool> Run);
