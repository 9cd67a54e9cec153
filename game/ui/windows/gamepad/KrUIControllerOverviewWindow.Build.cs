/*
 * Builds the gamepad page: a sheet with title, drawn gamepad, lines for step and input, and a row
 * of buttons, with a developers' list to its left. Build cuts strips off one area from above and
 * below, and BuildPad draws the gamepad in the middle of what is left. The fields filled here are
 * null until then, and the window's other code lights, moves and fills them while it tries out or
 * teaches a gamepad.
 */
using Kr.Localization;

namespace Kr.UI;

public sealed partial class KrUIControllerOverviewWindow
{
    private const float Width = 1180, Height = 940, Margin = 56, StepsWidth = 360, StepsSize = 22;

    /// <summary>A gamepad from above, on a sheet of 800 by 440.</summary>
    private const string Body = "M150 60C60 60 20 190 8 320c-8 92 34 118 76 110 48-10 70-90 118-130"
        + "h396c48 40 70 120 118 130 42 8 84-18 76-110"
        + "C780 190 740 60 650 60c-50 0-62 20-110 20H260c-48 0-60-20-110-20z";

    /// <summary>
    /// Static, so the outline is made once and shared by the windows that draw it.
    /// </summary>
    private static readonly Shape bodyShape = new Shape().Fill(Body);

    public Image imageButtonStart = null!, imageButtonA = null!, imageButtonB = null!, imageButtonX = null!, imageButtonY = null!,
        imageDpadUp = null!, imageDpadDown = null!, imageDpadLeft = null!, imageDpadRight = null!, imageTriggerLeft = null!,
        imageTriggerRight = null!, imageBumperLeft = null!, imageBumperRight = null!, imageThumbstickLeft = null!,
        imageThumbstickRight = null!;

    /// <summary>
    /// Lit only while the gamepad is tried out: PartsOf has no case for it, so no step of the
    /// lesson marks it.
    /// </summary>
    private Image imageButtonBack = null!;

    public KrUIButton buttonNewConfig = null!, buttonDefaultConfig = null!, buttonSaveConfig = null!, buttonCancelWizard = null!,
        buttonCloseWindow = null!, buttonNextItem = null!, buttonPreviousItem = null!;

    public KrUIText labelStep = null!, labelCount = null!, labelMessage = null!;

    /// <summary>What the gamepad has sent for the present input.</summary>
    public KrUIText currentInput = null!;

    /// <summary>The message; a press on it takes it away.</summary>
    public KrUIButton buttonMessageWindow = null!;

    /// <summary>Lists all inputs and what is known of them, for developers.</summary>
    public SceneObject infoBox = null!;

    public Text textWizardOutput = null!;

    /// <summary>
    /// Where the drawn sticks rest, in the coordinates of their anchors. MoveStick and SwingStick
    /// add their offset to these, and ShowStep puts the sticks back here.
    /// </summary>
    private Vector2 leftStickPlace, rightStickPlace;

    internal override void Build()
    {
        SceneObject content = AddContent();
        Area page = Kit.Frame.Center(Width, Height);
        Kit canvas = Kit.On(content);
        canvas.Shadow(page);
        Kit sheet = canvas.Card(page, "Sheet");
        // Each cut below takes its strip from what the earlier ones left, so the order of the
        // calls is the layout: from the top downwards, and from the bottom upwards. Moving a line
        // moves its part of the page.
        Area place = page.Inset(Margin);
        sheet.Label(place.CutTop(44), KrText.controller_title, Lettering.Heading, Palette.Text);
        sheet.GroundLine(place.X, place.CutTop(30, 16).Y + 6, 96);
        BuildButtons(sheet, place.CutBottom(Kit.ButtonHeight, 24));
        Area steps = place.CutBottom(Kit.ButtonHeight, 16);
        buttonPreviousItem = sheet.IconButton<KrUIButton>(steps.CutLeft(Kit.ButtonHeight, 16), "x34_Icons_Arrow", turn: 180);
        buttonNextItem = sheet.IconButton<KrUIButton>(steps.CutRight(Kit.ButtonHeight, 16), "x34_Icons_Arrow");
        labelCount = sheet.Label<KrUIText>(steps.CutRight(110, 8), "", Lettering.Small, Palette.SoftText, TextAlign.Right);
        // The step's text gets what the two arrows and the count have left of the row, so it has
        // to come after them.
        labelStep = sheet.Label<KrUIText>(steps, "", Lettering.Body, Palette.Text);
        labelMessage = sheet.Label<KrUIText>(place.CutBottom(44), "", Lettering.Strong, Palette.Yellow, TextAlign.Center);
        // The message is its own button, so the label must take the pointer for a press to arrive.
        // Without navigation, keys and gamepad do not stop at it.
        labelMessage.IsPointerTarget = true;
        buttonMessageWindow = labelMessage.Object.Add<KrUIButton>(static b => b.Navigation = Navigation.None);
        currentInput = sheet.Label<KrUIText>(place.CutBottom(36, 4), "", Lettering.Small, Palette.SoftText, TextAlign.Center);
        BuildPad(sheet, place.Center(800, 440));
        // Uses page, which the cuts in place have not changed: the box ends 5 units left of the
        // sheet.
        BuildInfoBox(canvas, new(page.X - StepsWidth - 5, page.Y, StepsWidth, 560));
        FadeContent(Motion.Window, sheet.Parent.UiRect);
    }

    private void BuildInfoBox(Kit canvas, Area at)
    {
        Kit box = canvas.Card(at, "Inputs");
        infoBox = box.Parent;
        textWizardOutput = box.Paragraph(at.Inset(12), "", Lettering.Small, Palette.SoftText);
        textWizardOutput.Size = StepsSize;
    }

    /// <summary>
    /// Teach and Keep share the first place, Back and Cancel the third, so only one of each pair
    /// may be visible at a time. The keys named on three of them are those that ChooseByHolding
    /// listens to, and must change together with it.
    /// </summary>
    private void BuildButtons(Kit kit, Area row)
    {
        Area[] places = row.Columns(3, 20);
        buttonNewConfig = kit.Button(places[0], KrText.controller_Teach, null, Rank.Main, key: "A");
        buttonDefaultConfig = kit.Button(places[1], KrText.controller_Standard, key: "Y");
        buttonCloseWindow = kit.Button(places[2], KrText.UILegend_Back, key: "B");
        buttonSaveConfig = kit.Button(places[0], KrText.controller_Keep, null, Rank.Main);
        buttonCancelWizard = kit.Button(places[2], KrText.cancel);
    }

    private void BuildPad(Kit kit, Area at)
    {
        // Takes places on the 800 by 440 sheet and shifts them to where the gamepad lies: with the
        // sheet at (100, 50), a part at (130, 0) lands at (230, 50). Parts let the pointer
        // through, as they only show something.
        Image Part(Area place, float corner, string name, string letter = "")
        {
            Area there = place with { X = at.X + place.X, Y = at.Y + place.Y };
            Image part = kit.Plate(there, unlit, corner, name);
            part.IsPointerTarget = false;
            if (letter.Length > 0) kit.In(part, there).Label(there, letter, Lettering.Strong, Palette.Night, TextAlign.Center);
            return part;
        }

        imageTriggerLeft = Part(new(130, 0, 110, 34), 14, "Left trigger", "LT");
        imageTriggerRight = Part(new(560, 0, 110, 34), 14, "Right trigger", "RT");
        imageBumperLeft = Part(new(110, 40, 150, 34), 12, "Left shoulder", "LB");
        imageBumperRight = Part(new(540, 40, 150, 34), 12, "Right shoulder", "RB");
        // The body is drawn 24 lower than its outline says: its top at 60 comes to 84, clear of
        // the shoulder buttons, which end at 74. The parts that lie on the body are added after
        // it, so that it does not cover them.
        kit.Draw(at with { Y = at.Y + 24 }, static pen => pen.Shape(bodyShape, Palette.Control), "Gamepad");
        imageButtonY = Part(Area.Around(610, 130, 26), 26, "Y", "Y");
        imageButtonA = Part(Area.Around(610, 234, 26), 26, "A", "A");
        imageButtonX = Part(Area.Around(558, 182, 26), 26, "X", "X");
        imageButtonB = Part(Area.Around(662, 182, 26), 26, "B", "B");
        imageButtonBack = Part(new(316, 170, 44, 24), 12, "Back");
        imageButtonStart = Part(new(440, 170, 44, 24), 12, "Start");
        imageDpadUp = Part(new(284, 226, 32, 36), 6, "Up");
        imageDpadDown = Part(new(284, 294, 32, 36), 6, "Down");
        imageDpadLeft = Part(new(248, 262, 36, 32), 6, "Left");
        imageDpadRight = Part(new(316, 262, 36, 32), 6, "Right");
        // The wells have the same centres as the sticks below, (190, 182) and (500, 278), so move
        // both together. A stick of radius 38 pushed by 25 reaches 63, about the rim of its well
        // at 62.
        foreach (float x in (ReadOnlySpan<float>)[190, 500])
            kit.Disc(at.X + x, at.Y + (x < 300 ? 182 : 278), 62, Palette.Ground).IsPointerTarget = false;
        imageThumbstickLeft = Part(Area.Around(190, 182, 38), 38, "Left stick");
        imageThumbstickRight = Part(Area.Around(500, 278, 38), 38, "Right stick");
        // Read only now, when the sticks have been placed.
        leftStickPlace = imageThumbstickLeft.UiRect.AnchoredPosition;
        rightStickPlace = imageThumbstickRight.UiRect.AnchoredPosition;
    }
}
