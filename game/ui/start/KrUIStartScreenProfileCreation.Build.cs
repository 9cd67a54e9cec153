/*
 * Builds the pages on which a company is set up: character and colour, names, cloud saves,
 * settings and the start. InitScreen lays out the frame and calls AddStep once per page; each
 * page's build method fills the control fields and returns the control where keys begin. The
 * controls only change values held by this screen, and StartGame copies them to the profile at the
 * end. FillScreen sets the texts that depend on the language or the active profile, so titles are
 * empty until it has run.
 */
using Kr.Localization;
using Kr.Persistence;
using static Kr.Persistence.KrProfile;

namespace Kr.UI;

public sealed partial class KrUIStartScreenProfileCreation
{
    private const int NameLimit = 20, CompanyLimit = 26, Characters = 6;

    /// <summary>The company colours on offer.</summary>
    private static readonly Color32[] listColors =
    [
        KrUIHelper.COLOR_GREEN, KrUIHelper.COLOR_BLUE, KrUIHelper.COLOR_DARKBLUE, KrUIHelper.COLOR_PINK, KrUIHelper.COLOR_DARK_RED,
        KrUIHelper.COLOR_GREY,
    ];

    /// <summary>
    /// AddToggle appends in building order, so the index in a list is also the place in the row:
    /// character i stands for CharacterIcon i + 1, and colour i for listColors[i].
    /// </summary>
    private readonly List<KrUIImageToggle> listImageToggles = [];
    private readonly List<KrUIToggle> listColorToggles = [];
    /// <summary>
    /// Titles are kept with their text keys because the split into bold and light depends on the
    /// translated words, and FillScreen makes it anew.
    /// </summary>
    private readonly List<(KrText Text, KrUIText Bold, KrUIText Light)> titles = [];
    /// <summary>
    /// Indexed by the number of the SetupState, so the five states passed to AddStep must have the
    /// values 0 to 4.
    /// </summary>
    private readonly Step[] steps = new Step[5];

    private KrUIButton buttonStartGame = null!, buttonBack = null!, buttonNext = null!, buttonCancel = null!;
    private InputField inputCharacterName = null!, inputCompanyName = null!;
    private KrUIToggle toggleCloudSync = null!;
    private KrUISelectionControl selectionCycle = null!, selectionTraffic = null!, selectionInput = null!;
    private KrUIText labelReady = null!;
    private Legend legend = null!;

    /// <summary>One step: its name over the page, the line under the current one, its page, and where keys begin on it.</summary>
    private readonly record struct Step(KrUIAnimationControl Header, SceneObject Line, CanvasGroup Page, Selectable First);

    public override void InitScreen()
    {
        Kit page = Kit.On(Object);
        Area panel = KrUIStartMenu.PanelPlace;
        // The head runs from 296 to 376 and so reaches 4 into the panel, which begins at 372.
        Area head = panel with { Y = panel.Y - 76, Height = 80 };
        page.Plate(head, Palette.Ground.WithAlpha(0.85f));
        HorizontalLayout names = BuildHeaders(page, new(head.X + 32, head.Y + 10, head.Width - 64, 56));
        Kit card = page.Card(panel);
        // CutBottom also shortens inside by the button row and a gap of 20, so the pages built
        // from it end above the buttons.
        Area inside = panel.Inset(32, 28), buttons = inside.CutBottom(Kit.ButtonHeight, 20);
        BuildButtons(card, buttons);
        AddStep(names, card, inside, SetupState.SelectCharacter, KrText.startScreen_characterSelectionTitle, BuildCharacters);
        AddStep(names, card, inside, SetupState.SetNames, KrText.startScreen_stepNames, BuildNames);
        AddStep(names, card, inside, SetupState.SetCloudSync, KrText.startScreen_cloudSync, BuildCloudSync);
        AddStep(names, card, inside, SetupState.SetSettings, KrText.settings_game, BuildSettings);
        // The last page is 92 taller and reaches down into the button row, where BuildStart puts
        // its own button at the right.
        AddStep(names, card, inside with { Height = inside.Height + 92 }, SetupState.SaveAndStart,
            KrText.startScreen_buttonStart, BuildStart);
        // Needs the character page, as the list is empty before its AddStep.
        NavigationStartElement = listImageToggles[0];
        legend = page.Legend(new(96, 972, 1728, 52));
    }

    private static HorizontalLayout BuildHeaders(Kit page, Area at)
    {
        HorizontalLayout row = page.Place("Steps", at).Add<HorizontalLayout>();
        row.Spacing = 48;
        row.ExpandsHeight = true;
        return row;
    }

    /// <summary>
    /// Makes the header with its underline, then the page, and stores both under the step's number.
    /// The build method runs while the Step is being put together, so the page's control fields are
    /// set once this returns.
    /// </summary>
    private void AddStep(HorizontalLayout names, Kit card, Area inside, SetupState step, KrText name, Func<Kit, Area, Selectable> build)
    {
        HorizontalLayout header = names.Object.AddChild<HorizontalLayout>(step.ToString());
        header.ExpandsHeight = true;
        KrUIText label = header.Object.AddChild<KrUIText>("Name");
        Lettering.Strong.ApplyTo(label);
        label.Wraps = false;
        label.IsPointerTarget = false;
        Kit.Shrinks(label);
        label.SetLocaKey(name);
        SceneObject line = Tabs.Underline(header.Object);
        Kit group = card.Group(inside, step.ToString());
        steps[(int)step] = new(Fading.On(header.Object.Add<CanvasGroup>(), normal: 1, highlight: 0.85f, disabled: 0.6f), line,
            group.Fader, build(group, inside));
        // Only the header is hidden when the step is skipped. The page is built all the same, so
        // toggleCloudSync is there for code that uses it.
        if (step == SetupState.SetCloudSync) header.Object.SetActive(!SkipsCloudSync);
    }

    /// <summary>
    /// Cuts from the right go inwards: in a row from 544 to 1792, the next button takes 1512 to
    /// 1792 and, after a gap of 24, the back button 1208 to 1488.
    /// </summary>
    private void BuildButtons(Kit card, Area row)
    {
        buttonCancel = card.Button(row.CutLeft(280), KrText.cancel, () => ShowPreviousScreen());
        buttonNext = card.Button(row.CutRight(280, 24), KrText.Continue, OnNext, Rank.Main, key: "RB");
        buttonBack = card.Button(row.CutRight(280), KrText.UILegend_Back, OnBack);
    }

    /// <summary>
    /// Takes 44 and a gap of 12 off the caller's area, hence the ref: what the caller places next
    /// begins 56 lower.
    /// </summary>
    private void Title(Kit kit, ref Area from, KrText text)
    {
        var (bold, light) = kit.TwoToneTitle(from.CutTop(44, 12), Lettering.Strong);
        titles.Add((text, bold, light));
    }

    /// <summary>
    /// Six faces need 6 × 136 + 5 × 24 = 936 of the 1248 inside the panel. The swatches use the
    /// same width and gap, so they line up under the faces. Each row has its own ToggleGroup, which
    /// keeps the choice of a face apart from that of a colour.
    /// </summary>
    private Selectable BuildCharacters(Kit kit, Area place)
    {
        const float Size = 136, Gap = 24;
        Title(kit, ref place, KrText.startScreen_characterSelectionTitle);
        Area faces = place.CutTop(Size, 16);
        ToggleGroup characters = kit.Place("Characters", faces).Add<ToggleGroup>();
        for (int i = 0; i < Characters; i++)
        {
            Image plate = kit.Plate(faces.CutLeft(Size, Gap), Palette.Control, name: $"Character {i + 1}");
            KrUIImageToggle toggle = AddToggle(kit, plate, characters, ToggleImage, listImageToggles);
            // Icons count from 1, so the first face is CharacterIcon 1 and the last is 6.
            toggle.SetIconSpritePath(GetCharacterIconResourcePath((CharacterIcon)(i + 1), large: false));
        }
        Title(kit, ref place, KrText.startScreen_colorSelectionTitle);
        Area swatches = place.CutTop(68);
        ToggleGroup colors = kit.Place("Colours", swatches).Add<ToggleGroup>();
        foreach (Color32 color in listColors)
            AddToggle(kit, kit.Plate(swatches.CutLeft(Size, Gap), color, name: "Colour"), colors, ToggleColor, listColorToggles);
        return listImageToggles[0];
    }

    /// <summary>A tick marks the one that is chosen.</summary>
    private static T AddToggle<T>(Kit kit, Image plate, ToggleGroup group, Action<bool> changed, List<T> list) where T : KrUIToggle, new()
    {
        // Measured from the plate's own corner, as everything below is a child of the plate. On a
        // face of 136 the mark begins at 88 and is 40 wide, which leaves 8 to the edge.
        Area place = new(0, 0, plate.UiRect.Size.X, plate.UiRect.Size.Y);
        Kit inside = Kit.In(plate.Object);
        Image icon = inside.Picture(null, place, Kit.Corner);
        icon.Color = Color.Clear;
        icon.IsPointerTarget = false;
        Kit mark = inside.Group(new(place.Right - 48, place.Bottom - 48, 40, 40), "Chosen");
        Image disc = mark.Disc(mark.Area.MiddleX, mark.Area.MiddleY, 20, Palette.Yellow);
        mark.In(disc, mark.Area).Icon("x30_Icons_check", mark.Area.MiddleX, mark.Area.MiddleY, 26, Palette.OnYellow);
        T toggle = plate.Object.Add<T>(t =>
        {
            t.imgToggle = plate;
            t.imgIcon = icon;
        });
        toggle.Group = group;
        toggle.Mark = disc;
        disc.IsPointerTarget = false;
        // Hooked up after the group is set, so nothing that joining the group does to the value
        // reaches the handler.
        toggle.onValueChanged.Add(changed);
        ControlLook.On(toggle, null, default, shrinks: false);
        list.Add(toggle);
        return toggle;
    }

    /// <summary>
    /// Only the character's name refreshes the buttons while it is typed; the company's name has no
    /// such handler. Return hands the focus on, from the first field to the second and from there
    /// to the next button.
    /// </summary>
    private Selectable BuildNames(Kit kit, Area place)
    {
        place = place with { Width = 760 };
        Title(kit, ref place, KrText.startScreen_characterName);
        inputCharacterName = kit.Field(place.CutTop(Kit.ButtonHeight, 36), "", changed: _ => ShowButtons());
        Title(kit, ref place, KrText.startScreen_companyName);
        inputCompanyName = kit.Field(place.CutTop(Kit.ButtonHeight), "");
        inputCharacterName.CharacterLimit = NameLimit;
        inputCompanyName.CharacterLimit = CompanyLimit;
        inputCharacterName.Validate = inputCompanyName.Validate = static (_, _, typed) => ValidateInput(typed);
        // Editing may end in other ways than by Return, and then the focus must not be pulled to
        // the next field.
        inputCharacterName.Ended += _ => { if (Buttons.WentDown(KeyCode.Return)) inputCompanyName.Select(); };
        inputCompanyName.Ended += _ => { if (Buttons.WentDown(KeyCode.Return)) buttonNext.Select(); };
        return inputCharacterName;
    }

    private Selectable BuildCloudSync(Kit kit, Area place)
    {
        Title(kit, ref place, KrText.startScreen_cloudSync);
        Area row = place.CutTop(Kit.ButtonHeight);
        // Changes the screen's own value and not the profile's, so OnStartButton can still compare
        // the two.
        toggleCloudSync = kit.Switch<KrUIToggle>(row.X + 8, row.MiddleY, false, isOn => useCloudSync = isOn);
        Kit.WordsOf(toggleCloudSync, kit.Label(row with { X = row.X + 104, Width = row.Width - 104 }, KrText.startScreen_cloudSyncText,
            Lettering.Body, Palette.SoftText));
        return toggleCloudSync;
    }

    private Selectable BuildSettings(Kit kit, Area place)
    {
        Title(kit, ref place, KrText.startScreen_settingsTitle);
        selectionCycle = KrUISelectionControl.Build(kit, place.CutTop(KrUISelectionControl.Height, 8));
        selectionTraffic = KrUISelectionControl.Build(kit, place.CutTop(KrUISelectionControl.Height, 8));
        selectionInput = KrUISelectionControl.Build(kit, place.CutTop(KrUISelectionControl.Height, 8));
        return selectionCycle.Get<Selectable>()!;
    }

    /// <summary>
    /// The button is cut off the bottom first, so the title, the text and the yard share only what
    /// is left above it.
    /// </summary>
    private Selectable BuildStart(Kit kit, Area place)
    {
        Area button = place.CutBottom(Kit.ButtonHeight).CutRight(280);
        Title(kit, ref place, KrText.startScreen_profileCreatedTitle);
        labelReady = kit.Paragraph<KrUIText>(place.CutTop(44, 12), "", Lettering.Body, Palette.SoftText);
        BuildYard(kit, place with { Height = 217 });
        return buttonStartGame = kit.Button(button, KrText.startScreen_buttonStart, OnStartButton, Rank.Main, "x50_Icons_Drive", "A");
    }

    public override void FillScreen()
    {
        // SetFormattedTitle cuts at the first space: "Choose your character" gives "Choose" in
        // bold and " your character" in light. A title without a space is bold throughout.
        foreach (var (text, bold, light) in titles) KrUIStartMenu.SetFormattedTitle(text.Translate(), bold, light);
        foreach (KrUIImageToggle character in listImageToggles) character.SetActive(true);
        labelReady.SetLocaKey(
            KrProfileManager.ActiveProfile.newProfile ? KrText.startScreen_newCompanyReady : KrText.startScreen_changesReady);
        ShowKeys();
    }

    /// <summary>
    /// Reads state, so it has to run after the step has changed. The last step has no next one, and
    /// its legend leaves out RB.
    /// </summary>
    private void ShowKeys()
    {
        (string, string) choose = ("A", KrText.UILegend_Confirm.Translate()), back = ("B", KrText.UILegend_Back.Translate());
        if (state == SetupState.SaveAndStart) legend.Set(choose, back);
        else legend.Set(choose, ("RB", KrText.Continue.Translate()), back);
    }
}
