/*
 * Lays out the dialogue window and keeps its list scrolled to the newest line. Build stretches a
 * background, sets a card over it with a head at either end, and cuts the space between into
 * heading, list and button row, where Continue and okay share one place. Head makes its picture
 * inactive, and ScrollToEnd is meant to run as a routine.
 */
using System.Collections;
using Kr.Localization;

namespace Kr.UI;

public sealed partial class KrUIDialogueWindow
{
    private const float HeadSize = 400;

    private static readonly Area plate = new(96, 568, 1728, 424);

    internal override void Build()
    {
        AddContent();
        textureBackground = groupContent.AddChild<Image>("Place");
        textureBackground.UiRect.Stretch();
        textureBackground.CoversArea = true;
        textureBackground.Object.SetActive(false);
        Kit page = Kit.On(groupContent);
        page.Shadow(plate, 24);
        Kit card = page.Card(plate, "Talk");
        spriteLeftSpeaker = Head(page, plate.X + 8);
        spriteRightSpeaker = Head(page, plate.Right - HeadSize - 8);
        spriteRightSpeaker.UiRect.LocalScale = new(-1, 1, 1); // turned to the other one
        // Keeps the text clear of both heads: 1728 less 424 at either side leaves 880. The cuts
        // below shrink this area in turn, so the list gets what heading and foot have left.
        Area inside = plate.Inset(HeadSize + 24, 28);
        labelHeader01 = card.Label<KrUIText>(inside.CutTop(48, 8), "", Lettering.Heading, Palette.Yellow);
        Area foot = inside.CutBottom(Kit.ButtonHeight, 12);
        scrollView = card.List(inside);
        buttonList = scrollView.Object.Add<KrUIButton>(static list => list.Navigation = Navigation.None);
        Area button = foot.CutRight(320);
        buttonNextItem = card.Button(button, KrText.Continue, key: "A");
        buttonConfirm = card.Button(button, KrText.okay, rank: Rank.Main, key: "A");
        buttonNextItem.Navigation = buttonConfirm.Navigation = new(NavigationMode.Explicit);
        FadeContent(Motion.Window);
        aniControl.soundDefault = KrUISoundId.SLIDE_IN_SMALL;
        aniControl.soundDisabled = KrUISoundId.SLIDE_OUT_SMALL;
    }

    private static Image Head(Kit page, float x)
    {
        Image head = page.Picture(null, new(x, plate.Bottom - HeadSize, HeadSize, HeadSize));
        head.PreservesAspect = true;
        head.CoversArea = false;
        head.IsPointerTarget = false;
        head.Object.SetActive(false);
        return head;
    }

    /// <summary>Once the new line has got its place.</summary>
    private IEnumerator ScrollToEnd()
    {
        // Two frames pass before the list moves, as its end lies lower once the new line is laid
        // out.
        yield return null;
        yield return null;
        scrollView.VerticalPosition = 0;
    }
}
