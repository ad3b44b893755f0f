/*
 * Runs one tool from the command line. A quality and a size are first picked out of the arguments,
 * wherever they stand; the first remaining word then names the command, and the others go to its
 * method together with a Studio. An unknown or missing command prints the table and ends before a
 * studio is made. The exit code is 0 if the method returns true, and 1 if it returns false or
 * throws a ContentException; other exceptions are not caught here.
 */
using Korvanth.Tools;
using Korvanth.Tools.Sounds;

// dotnet run --project tools -- COMMAND …        pictures go into out/
// Without a screen: xvfb-run -a -s "-screen 0 1280x720x24" dotnet run --project tools -- COMMAND …
Command[] commands =
[
    new("cast", "", "all playable characters", MotionPictures.Everybody),
    new("look", "WEAPON STATE TIME…", "moments of an animation in first person; a time runs from 0 to 1", MotionPictures.Look),
    new("duels", "[all]", "which guns win against which", GunBalance.Duels),
    new("fire", "GUN [aim] [run] [seen] [SECONDS]", "a burst, frame by frame, in first person or as others see it", GunPictures.Fire),
    new("recoil", "[GUN…]", "where the rounds of a whole magazine go", RecoilSheet.Draw),
    new(
        "level",
        "NAME [VIEW…] [X,Z,YAW,PITCH] [X,Z:X,Z] [SCREEN] [fine]",
        "a level from its named views or from any place; X,Z:X,Z looks at a raider; fine: with the final light",
        LevelPictures.Draw
    ),
    new(
        "photograph",
        "NAME VIEW",
        "takes a level's picture for menus and loading pages, and stores it in the content",
        LevelPictures.Photograph
    ),
    new("plan", "NAME", "a level's walking times, sight lines and faults; also writes its guide for bots", LevelPlans.Check),
    new("show", "PATH…", "templates, screens, meshes, textures and sprites of the content, each alone", AssetPictures.Draw),
    new("sound", "MOMENT… or event:/…", "records moments of the game, or the single takes of events", SoundRecordings.Make),
    new("inspect", "ITEM…", "items as in the inspection; +STICKER and +CHARM are attached to them, a number turns them", ItemPicture.Draw),
    new("menu", "[SCREEN]", "the terrace of the menu, with a screen on top", MenuPicture.Draw),
    new("rank", "[SECONDS]", "the rank screen after a made-up match, this long after it has opened", RankPicture.Draw),
    new("effects", "SECONDS PATH…", "effects side by side in Saltgate, after some time", EffectPictures.Draw),
    new("shots", "[LEVEL] [METRES]", "what shots do to each surface of a level, from this distance", ShotPictures.Draw),
    new("fall", "[flat] [stairs] [wall] [running] [crouched] [BONE]", "how a player falls after a shot at this bone", FallPictures.Draw),
    new("people", "[own] [MOVEMENT…] [WEAPON]", "how a character moves, from four sides or in first person", PeoplePictures.Draw),
    new("hands", "[others] [WEAPON…]", "weapons in a player's hands, in first person or as others see them", HandPictures.Draw),
    new("company", "COUNT SECONDS [LEVEL]", "this many players run around in the level that you test", Company.Keep),
    new(
        "schema",
        "[CLASS]",
        "out/content.xsd, which helps editors to complete the content; with a class, lists its fields without a comment",
        SchemaFile.Write
    ),
    new("list", "[FOLDER]", "the paths in the content", AssetPictures.List),
    new("compare", "PICTURE PICTURE", "how different two pictures look, and where", PictureComparison.Compare),
    new("hitboxes", "[MODEL]", "the hitboxes of a model whose bones have colliders, as text for the content", HitboxSheet.Write),
    new("messages", "[NAME BYTES]", "all network messages, or one from its hexadecimal bytes", MessageSheet.Read),
];

// Stays null if no word matches, and the studio gets the null. The same holds for the size.
var quality = args.FirstOrDefault(a => a is "low" or "medium" or "high");
// Needs exactly two whole numbers around one x: "1680x1050" fits, while "1280x720x24" has three
// parts, and the empty parts of a plain "x" are not numbers.
var size = args.FirstOrDefault(a => a.Split('x') is [var width, var height] && int.TryParse(width, out _) && int.TryParse(height, out _));
// Removes words by their value, not by their place. After "low high", the quality is "low" and
// "high" stays among the words for the command.
string[] words = [.. args.Where(a => a != quality && a != size)];
// The length must be tested first, because words[0] throws on an empty array. Names must match
// exactly, including small letters.
if (words.Length == 0 || commands.FirstOrDefault(c => c.Name == words[0]) is not { } command)
{
    // The name and its words are padded to 27 characters, so that the descriptions line up. Longer
    // ones push theirs to the right.
    foreach (var c in commands)
        Console.WriteLine($"{c.Name + ' ' + c.Takes, -27} {c.Does}");
    Console.WriteLine("Anywhere among these words you can add a quality (low, medium, high) and a size (1680x1050).");
    return 1;
}
// Disposed when the program returns, also after a ContentException, since the catch below lies
// within its scope.
using var studio = new Studio(quality, size);
try
{
    // Without further words the command gets an empty array, not null.
    return command.Run(studio, words[1..]) ? 0 : 1;
}
catch (ContentException mistakes)
{
    // These are mistakes that the user can correct, such as a file for "compare" that is not a
    // picture, so the message is enough without a stack trace.
    Console.WriteLine(mistakes.Message);
    return 1;
}

/// <param name="Takes">What may follow the name.</param>
internal sealed record Command(string Name, string Takes, string Does, Func<Studio, string[], bool> Run);
