/*
 * Checks the flat letter shapes that Form builds from the typefaces listed in faces. Written makes
 * a text of height 1, near or coarse, and Ends reads its bounding box. Corners drops the depth and
 * cuts the index list into triangles, on which Areas and Covers work. The theories run once for
 * each entry of faces.
 */
using System.Numerics;
using Kr.Content.Modelling;

namespace Content.Tests;

public class SignFaceTests
{
    private const string Characters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789&.:,-'/%";

    private static readonly Dictionary<string, SignFace> faces = new()
    {
        ["works"] = SignFace.Works, ["road"] = SignFace.Road, ["plate"] = SignFace.Plate, ["slab"] = SignFace.Slab,
        ["book"] = SignFace.Book, ["fine"] = SignFace.Fine, ["plain"] = SignFace.Plain, ["broad"] = SignFace.Broad,
    };

    public static TheoryData<string> Faces => [.. faces.Keys];

    /// <summary>A letter is cut soundly when no triangle is turned over and the middle of its holes stays free.</summary>
    [Theory, MemberData(nameof(Faces))]
    public void Every_letter_is_filled_but_for_its_holes(string name)
    {
        foreach (bool coarse in new[] { false, true })
        {
            foreach (char character in Characters)
            {
                Form letter = Written(character.ToString(), faces[name], coarse);
                Assert.NotEmpty(letter.Triangles);
                // The signed area is positive when the corners run counterclockwise, so a flipped
                // triangle comes out below zero. The small margin lets slivers of no area pass
                // despite rounding.
                Assert.All(Areas(letter), area => Assert.True(area > -1e-6f, $"{character} has a triangle that is turned over"));
            }
            foreach (char round in "0DO")
            {
                Form letter = Written(round.ToString(), faces[name], coarse);
                Assert.False(Covers(letter, MiddleOf(letter)), $"{round} is blind");
            }
            Assert.True(Covers(Written("I", faces[name], coarse), MiddleOf(Written("I", faces[name], coarse))));
        }
    }

    [Theory, MemberData(nameof(Faces))]
    public void A_word_stays_in_its_room_and_is_as_high_as_wanted_where_that_is_wide(string name)
    {
        var narrow = new Form();
        narrow.Words("HOTEL ANKER", (5, 2, 0), 1, room: 3, face: faces[name]);
        var (low, high) = Ends(narrow);
        // A room of 3 round x = 5 reaches from 3.5 to 6.5; the word may not pass either end, yet
        // must come within 0.3 of both.
        Assert.InRange(low.X, 3.5f, 3.8f);
        Assert.InRange(high.X, 6.2f, 6.5f);
        Assert.Equal(2, (low.Y + high.Y) / 2, 0.03);

        var wide = new Form();
        wide.Words("HOTEL ANKER", (5, 2, 0), 1, face: faces[name]);
        (low, high) = Ends(wide);
        Assert.Equal(1, high.Y - low.Y, 0.05);
    }

    [Fact]
    public void Letters_move_together_as_the_typeface_wants()
    {
        float Width(string text) => Ends(Written(text, SignFace.Works)).High.X - Ends(Written(text, SignFace.Works)).Low.X;
        // Both texts hold three A and three V, so just the spacing of the pairs can differ: five
        // mixed neighbours in the first, one in the second.
        Assert.True(Width("AVAVAV") < Width("AAAVVV") - 0.1f);
    }

    [Fact]
    public void What_is_seen_from_afar_has_fewer_corners_and_no_small_writing()
    {
        Assert.InRange(Written("BOSS", SignFace.Works, coarse: true).Vertices.Count, 1,
            Written("BOSS", SignFace.Works).Vertices.Count * 2 / 3);
        Assert.Empty(new Form(coarse: true).Letters("BOSS", 0.1).Vertices);
    }

    /// <summary>A model that lacks a letter would be noticed by players only.</summary>
    [Fact]
    public void An_unknown_character_is_refused() => Assert.Throws<ArgumentException>(() => Written("\u0E01", SignFace.Works));

    private static Form Written(string text, SignFace face, bool coarse = false) =>
        new Form(coarse).Letters(text, 1, slant: 0, centred: true, face);

    private static (Vector3 Low, Vector3 High) Ends(Form form) =>
        (form.Vertices.Select(v => v.Position).Aggregate(Vector3.Min), form.Vertices.Select(v => v.Position).Aggregate(Vector3.Max));

    private static Vector2 MiddleOf(Form form)
    {
        var (low, high) = Ends(form);
        return new Vector2(low.X + high.X, low.Y + high.Y) / 2;
    }

    private static IEnumerable<float> Areas(Form form) =>
        Corners(form).Select(t => Cross(t[1] - t[0], t[2] - t[0]) / 2);

    /// <summary>
    /// A point is covered when it lies to the left of all three edges or on them. This holds for
    /// counterclockwise triangles only, which the first test makes sure of.
    /// </summary>
    private static bool Covers(Form form, Vector2 place) => Corners(form).Any(t =>
        Enumerable.Range(0, 3).All(i => Cross(t[(i + 1) % 3] - t[i], place - t[i]) >= 0));

    private static IEnumerable<Vector2[]> Corners(Form form) => form.Triangles
        .Select(i => new Vector2(form.Vertices[i].Position.X, form.Vertices[i].Position.Y)).Chunk(3);

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
