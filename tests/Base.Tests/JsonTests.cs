/*
 * Pins down the JSON text that Json produces from fields and what it accepts back. Settings, with
 * its base class and nested Layout, serves both directions, and its initial values are the
 * defaults that reading must keep. OnlyProperties stands for types that Json refuses to write.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using Korvanth.Base;

namespace Korvanth.Tests.Base;

public class JsonTests
{
    private enum Side
    {
        None,
        Left,
        Right,
    }

    private sealed class Layout
    {
        public float Scale = 0.1f;
        public Vector2 Place;
        public string? Label;
        public Layout? Inner;
    }

    private class Common
    {
        public int Version = 3;
    }

    private sealed class Settings : Common
    {
        [Field]
        private Side _side = Side.Right;
        /// <summary>
        /// Readonly fields are left out of the text, so the expected JSON has no Fixed.
        /// </summary>
        public readonly int Fixed = 1;

        [Runtime]
        public int Momentary = 5;
        public Layout Layout = new();
        public List<string> Names = ["a"];
        /// <summary>
        /// Null is written as an empty array; null Label and Inner likewise become "" and {}.
        /// </summary>
        public int[]? Numbers;
        public bool IsOn = true;
        public long Id = long.MaxValue;

        public Side Side => _side;
    }

    [Fact]
    public void Json_contains_the_content_fields_in_every_culture()
    {
        var before = CultureInfo.CurrentCulture;
        // The invariant culture is read-only, so a clone takes the comma. Formatting by the
        // current culture would then write 0.1 as 0,1.
        var comma = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        comma.NumberFormat.NumberDecimalSeparator = ",";
        CultureInfo.CurrentCulture = comma;
        try
        {
            const string text =
                """{"Version":3,"_side":2,"Layout":{"Scale":0.1,"Place":{"x":0,"y":0},"Label":"","Inner":{}},"Names":["a"],"Numbers":[],"IsOn":true,"Id":9223372036854775807}""";
            Assert.Equal(text, Json.Write(new Settings()));
            Assert.Equal(0.1f, Json.Read<Settings>(text)!.Layout.Scale);
            Assert.Contains("\n", Json.Write(new Settings(), indent: true));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void Missing_members_keep_their_defaults_and_unknown_ones_are_ignored()
    {
        // The 1.0 becomes enum value 1, Left. Scale keeps 0.1 although Layout is present, and the
        // list replaces the default "a".
        var read = Json.Read<Settings>(
            """{"_side":1.0,"Strange":[{}],"Layout":{"Place":{"y":2.5}},"Names":["Käse","Ключ"],"Numbers":null}"""
        )!;
        Assert.Equal((Side.Left, 3, 0.1f, 2.5f), (read.Side, read.Version, read.Layout.Scale, read.Layout.Place.Y));
        Assert.Equal(["Käse", "Ключ"], read.Names);
        Assert.Contains("Ключ", Json.Write(read));
    }

    private sealed class OnlyProperties
    {
        public int Count { get; set; }
    }

    [Fact]
    public void A_record_that_would_lose_everything_is_refused() =>
        Assert.Throws<NotSupportedException>(() => Json.Write(new OnlyProperties { Count = 1 }));

    [Fact]
    public void Null_is_an_empty_text_and_invalid_text_fails()
    {
        Assert.Equal("", Json.Write(null));
        Assert.Null(Json.Read<Settings>(""));
        // 1e40 is valid JSON but exceeds int, and the last two texts give a field the wrong kind
        // of value.
        foreach (var text in new[] { "{", "no", "[]", """{"Version":1e40}""", """{"Names":3}""", """{"Layout":"x"}""" })
            Assert.ThrowsAny<JsonException>(() => Json.Read<Settings>(text));
    }
}
