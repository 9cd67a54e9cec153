/*
 * Lays out the loading picture on a canvas of its own and hands its changing parts, the texts and
 * the progress line, to a KrSceneLoader on the same canvas. The labels start empty because the
 * loader is what gets to fill them.
 */
using Kr.UI;
using Page = Kr.UI.Kit;

namespace Kr.Content;

/// <summary>What the player sees first: the game's name on its ground line, which grows while everything starts.</summary>
internal static class FirstScene
{
    private const int FrontmostLayer = 70;

    public static void Build()
    {
        SceneObject canvas = Page.NewCanvas("First picture", FrontmostLayer);
        Image back = canvas.AddChild<Image>("Background");
        back.UiRect.Stretch();
        back.Color = Palette.Night;
        Page page = Page.On(canvas);
        Area middle = Page.Frame.Center(760, 240);
        var name = new Lettering(150, FontWeight.Bold, 150);
        page.Label(middle.CutTop(150, 10), "Groundwork", name, Palette.Text);
        GroundLine line = page.GroundLine(middle.X, middle.Y, middle.Width);
        line.Strokes = middle.Width;
        line.Share = 0;
        Area whole = Page.Page;
        // Each cut takes its strip from what the one before left, so the note lies at the very
        // bottom and the header just above it.
        Area note = whole.CutBottom(Lettering.Small.Line);
        Area header = whole.CutBottom(Lettering.Small.Line);
        Text state = page.Label(header, "", Lettering.Small, Palette.SoftText, TextAlign.Right);
        canvas.Add<KrSceneLoader>(loader =>
        {
            loader.initOrder = KrBehaviour.InitOrder.Start;
            // Shares its strip with the state text, which is aligned to the right.
            loader.legalNoteHeader = page.Label(header, "", Lettering.SmallStrong, Palette.SoftText);
            loader.legalNote = page.Label(note, "", Lettering.Small, Palette.SoftText);
            loader.labelState = state;
            loader.sliderProgress = line;
        });
    }
}
