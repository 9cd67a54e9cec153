/*
 * Checks the canvas painter by the pixels it delivers and by the damage it records. Kept draws
 * through the one painter that lives as long as the test and so builds on what was painted before,
 * while Fresh paints the whole area with a new painter. The random test holds these two against
 * each other after each change. Other tests probe single pixels of a kept picture, or look at the
 * damaged parts after a refresh. Both methods hand over a picture that the caller has to dispose.
 */
using System.Numerics;
using Kr.Engine;
using SkiaSharp;

namespace Engine.Tests;

public class CanvasPaintingTests : CanvasTest
{
    /// <summary>
    /// xunit makes a new instance of the class for each test case, so nothing painted in one test
    /// carries over to the next through this painter.
    /// </summary>
    private readonly CanvasPainter painter = new(null);

    public override void Dispose()
    {
        painter.Dispose();
        base.Dispose();
    }

    private static SKBitmap NewPicture() => new(new SKImageInfo(400, 300, SKColorType.Rgba8888, SKAlphaType.Premul));

    /// <summary>As the window shows it: only what has changed is painted.</summary>
    private SKBitmap Kept()
    {
        // The bitmap is new and empty in each call, so Draw has to deliver the whole picture even
        // when it repaints only a small part.
        SKBitmap picture = NewPicture();
        using var canvas = new SKCanvas(picture);
        painter.Draw(canvas);
        return picture;
    }

    private static SKBitmap Fresh()
    {
        // Paint is called here without Draw, so the refresh is asked for explicitly beforehand.
        CanvasPainter.Refresh();
        SKBitmap picture = NewPicture();
        using var canvas = new SKCanvas(picture);
        using var other = new CanvasPainter(null);
        other.Paint(canvas, SKRect.Create(400, 300));
        return picture;
    }

    /// <summary>
    /// Rows of the bitmap count down from the top, while OnScreen counts up from the bottom.
    /// </summary>
    private static SKColor At(SKBitmap picture, float x, float y) => picture.GetPixel((int)x, (int)y);

    /// <summary>Plainly different bytes; slanted edges come out a little otherwise where the repainted part ends.</summary>
    private static int CountDifferences(SKBitmap a, SKBitmap b)
    {
        // Counts bytes and not pixels, so one wrong pixel can add up to four. Both pictures must
        // have the same size, since the index runs over the first.
        ReadOnlySpan<byte> left = a.GetPixelSpan(), right = b.GetPixelSpan();
        int count = 0;
        for (int i = 0; i < left.Length; i++) if (Math.Abs(left[i] - right[i]) > 48) count++;
        return count;
    }

    [Fact]
    public void Painting_only_what_has_changed_gives_the_same_picture()
    {
        // The fixed seed lets a failing step be repeated. Adding, removing or reordering a call to
        // random changes all that follows.
        var random = new Random(7);
        SceneObject other = UiRect.Create("On top");
        other.Add<Canvas>().Order = 1;
        List<SceneObject> things = [];
        // Things 0, 3, 6 and so on go to the second canvas, so changes also happen above and below
        // another canvas.
        for (int i = 0; i < 40; i++) things.Add(MakeSomething(random, i % 3 == 0 ? other : Root, i));
        using (SKBitmap first = Kept(), fresh = Fresh()) Assert.Equal(0, CountDifferences(first, fresh));

        for (int step = 0; step < 300; step++)
        {
            // The list keeps destroyed things, so one may be picked again. It is then left alone,
            // and the step only compares the pictures once more.
            SceneObject thing = things[random.Next(things.Count)];
            string change = thing.IsDestroyed ? "nothing" : ChangeSomething(random, thing, things[random.Next(things.Count)]);
            // Kept runs before Fresh below, so Draw has to find the changes without the explicit
            // refresh that Fresh makes.
            Frame();
            using SKBitmap kept = Kept(), fresh = Fresh();
            int wrong = CountDifferences(kept, fresh);
            Assert.True(wrong < 20, $"after step {step} ({change} of {thing}) {wrong} bytes differ");
        }
        Assert.Empty(Errors);
    }

    private static SceneObject MakeSomething(Random random, SceneObject parent, int number)
    {
        SceneObject thing = parent.AddChild($"{number}");
        // The area may reach over the edge of the 400x300 screen or lie wholly outside it, such as
        // x = -50 with a width of 20.
        thing.UiRect.Cover(new(random.Next(-50, 350), random.Next(-50, 250), random.Next(20, 150), random.Next(20, 100)));
        switch (number % 5)
        {
            case 0: thing.Add<Text>(t =>
            {
                t.Content = $"Text {number}";
                t.Size = 30;
                t.Wraps = false;
            }); break;
            case 1:
                thing.Add<Image>(i => i.Corner = 12);
                thing.Add<Mask>().Corner = 12;
                break;
            // Gets neither image nor text, so its alpha shows only on things that a later change
            // moves under it.
            case 2: thing.Add<CanvasGroup>(); break;
            case 3:
                thing.Add<Image>();
                thing.Add<Shadow>(s =>
                {
                    s.Blur = 3;
                    s.Offset = new(5, -5);
                });
                break;
            default: thing.Add<Image>(i =>
            {
                i.Kind = ImageKind.Filled;
                i.FillMethod = FillMethod.Radial360;
                i.FillAmount = 0.7f;
            }); break;
        }
        if (thing.Get<Graphic>() is { } graphic)
            graphic.Color = new(random.NextSingle(), random.NextSingle(), random.NextSingle(), 0.5f + random.NextSingle() / 2);
        return thing;
    }

    /// <summary>
    /// Makes one random change and returns its name for the failure message. The name comes back
    /// even when the thing lacks the component or the inner draw decides against it, so a named
    /// step may have changed nothing.
    /// </summary>
    private static string ChangeSomething(Random random, SceneObject thing, SceneObject other)
    {
        Vector2 by = new(random.Next(-60, 60), random.Next(-60, 60));
        switch (random.Next(12))
        {
            case 0: thing.UiRect.AnchoredPosition += by; return "place";
            case 1: thing.UiRect.SizeDelta = Vector2.Max(new(5), thing.UiRect.SizeDelta + by); return "size";
            case 2: thing.SetActive(!thing.ActiveSelf); return "activity";
            case 3: thing.Transform.SiblingIndex = random.Next(20); return "order";
            // A thing must not go under its own descendant, for that would close a ring in the
            // tree.
            case 4:
                if (!other.IsDestroyed && !other.Transform.IsChildOf(thing.Transform))
                    thing.Transform.SetParent(other.Transform, keepWorld: random.Next(2) == 0);
                return $"parent, now {other},";
            case 5: thing.UiRect.LocalRotation = Turn.Euler(0, 0, random.Next(360)); return "turn";
            case 6: if (thing.Get<CanvasGroup>() is { } group) group.Alpha = random.Next(3) / 2f; return "alpha";
            case 7: if (thing.Get<Graphic>() is { } graphic) graphic.Color = graphic.Color.WithAlpha(random.Next(3) / 2f); return "colour";
            case 8: if (thing.Get<Text>() is { } text) text.Content = $"{random.Next(100000)}"; return "text";
            case 9: if (thing.Get<Mask>() is { } mask) mask.Enabled = !mask.Enabled; return "mask";
            // Comes up once in 72 draws on average, 1/12 times 1/6, so only about four of 300
            // steps destroy something and enough things remain to be changed.
            case 10: if (random.Next(6) == 0) thing.Destroy(); return "end";
            default: if (thing.Get<Graphic>() is { } shown) shown.Enabled = !shown.Enabled; return "graphic";
        }
    }

    [Fact]
    public void A_page_at_rest_costs_no_painting_and_no_memory()
    {
        for (int i = 0; i < 60; i++)
        {
            PutButton(i % 10 * 40, i / 10 * 40, 35, 35).Object.AddChild<Text>("Label").Content = $"{i}";
            Put<HorizontalLayout>(Root, 0, 0, 10, 10);
        }
        Put<ScrollView>(Root, 0, 0, 50, 50).Content = Root.AddChild("Content").UiRect;
        Point(new(20, 20));
        // Lets the page settle and then paints it once, so that first-time work and its memory
        // fall outside the measurement.
        Frame(20);
        Kept().Dispose();
        using SKBitmap picture = NewPicture();
        using var canvas = new SKCanvas(picture);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
        {
            GameLoop.Frame(0.02f);
            CanvasPainter.Refresh();
            GameLoop.EndFrame();
        }
        long used = GC.GetAllocatedBytesForCurrentThread() - before;
        // An object takes at least 24 bytes in a 64-bit process, so a single allocation per frame
        // would already make 2400 and fail.
        Assert.True(used < 500, $"{used} bytes in 100 frames");
        Assert.True(CanvasPainter.Damage.IsEmpty);
    }

    [Fact]
    public void A_changed_number_repaints_little_more_than_itself()
    {
        Put<Image>(Root, 0, 0, 400, 300).Color = Color.Hex(0x202020);
        Text speed = Put<Text>(Root, 300, 250, 80, 30);
        speed.Content = "23";
        Frame();
        // Clears away the first painting, so that only the change of the number is left to be
        // counted.
        Kept().Dispose();
        speed.Content = "24";
        Frame();
        CanvasPainter.Refresh();
        SKRectI part = Assert.Single(CanvasPainter.Damage.Parts);
        // The lower bound shows that something is repainted at all. The upper one, 12000, is a
        // tenth of the page's 120000 pixels.
        Assert.InRange(part.Width * part.Height, 100, 150 * 80);
    }

    /// <summary>
    /// The last value names a probe that must be filled. Radial360 sweeps clockwise from its
    /// origin, so a quarter from the top covers the upper right and a quarter from the left covers
    /// the upper left.
    /// </summary>
    [Theory]
    [InlineData(FillMethod.Horizontal, FillOrigin.Left, 0.25f, "left")]
    [InlineData(FillMethod.Horizontal, FillOrigin.Right, 0.25f, "right")]
    [InlineData(FillMethod.Vertical, FillOrigin.Bottom, 0.25f, "bottom")]
    [InlineData(FillMethod.Vertical, FillOrigin.Top, 0.25f, "top")]
    [InlineData(FillMethod.Radial360, FillOrigin.Top, 0.25f, "upper right")]
    [InlineData(FillMethod.Radial360, FillOrigin.Left, 0.25f, "upper left")]
    [InlineData(FillMethod.Radial180, FillOrigin.Bottom, 0.5f, "left")]
    [InlineData(FillMethod.Radial180, FillOrigin.Left, 0.5f, "top")]
    public void Fills_from_the_side_it_is_told(FillMethod method, FillOrigin origin, float amount, string filled)
    {
        Image image = Put<Image>(Root, 100, 100, 100, 100);
        image.Kind = ImageKind.Filled;
        image.FillMethod = method;
        image.FillOrigin = origin;
        image.FillAmount = amount;
        Frame();
        using SKBitmap picture = Kept();
        (string Name, int X, int Y)[] probes =
            [("left", 110, 150), ("right", 190, 150), ("top", 150, 110), ("bottom", 150, 190), ("upper right", 180, 120),
                ("upper left", 120, 120), ("lower right", 180, 180)];
        Assert.Contains(filled, probes.Where(p => At(picture, p.X, p.Y).Alpha > 200).Select(p => p.Name));
        // This pixel must stay empty unless the strip along the right or bottom side covers it: at
        // a quarter, those strips start at 175.
        Assert.True(At(picture, 180, 185).Alpha == 0 || filled is "right" or "bottom");
    }

    [Fact]
    public void Sprites_stand_upright_and_nine_parts_keep_their_corners()
    {
        var texture = new Texture(12, 12, mips: false);
        for (int y = 0; y < 12; y++)
            for (int x = 0; x < 12; x++)
            {
                bool isCorner = x < 4 && y >= 8; // upper left, for the lowest row comes first
                (isCorner ? [255, 0, 0, 255] : (byte[])[0, 0, 255, 255]).CopyTo(texture.Pixels, (y * 12 + x) * 4);
            }
        Image image = Put<Image>(Root, 10, 10, 200, 100);
        image.Kind = ImageKind.NineParts;
        image.Sprite = Sprite.FromTexture(texture, border: new(4));
        RawImage raw = Put<RawImage>(Root, 10, 150, 60, 60);
        raw.Texture = texture;
        Frame();
        using (SKBitmap picture = Kept())
        {
            Assert.Equal(SKColors.Red, At(picture, 11, 11));
            // The border keeps the red corner 4 pixels wide. Stretched plainly, it would reach to
            // about 76,43 and cover this pixel too.
            Assert.Equal(SKColors.Blue, At(picture, 30, 30));
            Assert.Equal(SKColors.Red, At(picture, 20, 160));
            // The raw image stretches the corner to 20x20 pixels at its top. If it stood upside
            // down, this pixel would be red.
            Assert.Equal(SKColors.Blue, At(picture, 20, 200));
        }
        texture.Pixels.AsSpan().Fill(255);
        // The bytes were written straight into the array, so the texture has to be told that they
        // are different.
        texture.Changed();
        Frame();
        using SKBitmap changed = Kept();
        Assert.Equal(SKColors.White, At(changed, 20, 160));
    }

    [Fact]
    public void A_sign_in_the_world_is_painted_on_its_texture()
    {
        var texture = new Texture(64, 32, mips: false);
        SceneObject sign = UiRect.Create("Sign");
        sign.Add<Canvas>(c =>
        {
            c.Space = CanvasSpace.Texture;
            c.Target = texture;
        });
        Image half = Put<Image>(sign, 0, 0, 64, 16);
        Frame();
        Kept().Dispose();
        // The lowest row comes first, so the last four bytes are the upper right pixel, inside the
        // covered half, and the first four are the lower left one.
        Assert.Equal([255, 255, 255, 255], texture.Pixels[^4..]);
        Assert.Equal([0, 0, 0, 0], texture.Pixels[..4]);
        int version = texture.Version;
        Kept().Dispose();
        // Drawing again without a change must leave the texture untouched.
        Assert.Equal(version, texture.Version);
        half.Color = new(1, 0, 0);
        // No frame runs in between, so Draw itself has to notice the new colour.
        Kept().Dispose();
        Assert.Equal([255, 0, 0, 255], texture.Pixels[^4..]);
    }
}
