/*
 * Lays out the window's two forms, the login box and the report page, each in a group whose fader
 * is kept in a field. Build makes the controls that the window's other methods read and fill, so
 * it has to run before them. Places are found by cutting strips off an Area, which shrinks with
 * each cut; the order of the calls is therefore the layout. The choices start with a single empty
 * entry and get their real ones from InitReport.
 */
namespace Kr.UI;

public sealed partial class KrUIMantisWindow
{
    private const float Gap = 16, RowHeight = 60, LoginWidth = 700, LoginHeight = 560,
        TallField = 130, ShotHeight = 120, NoticeHeight = 34, ButtonWidth = 250;

    private CanvasGroup loginGroup = null!, reportGroup = null!;
    private InputField userField = null!, passwordField = null!;
    private InputField summary = null!, description = null!, steps = null!, additional = null!, mission = null!;
    private Dropdown category = null!, assignee = null!, reproducibility = null!, severity = null!, priority = null!, machineId = null!;
    private Text loginNotice = null!, reportNotice = null!;
    private SceneObject missionRow = null!, machineRow = null!;
    private ScrollView shots = null!;
    private Button logButton = null!, cancelLogin = null!, cancelReport = null!;

    private void Build(Kit kit)
    {
        Area page = Kit.Page;
        Kit report = kit.Group(page, "Report");
        reportGroup = report.Fader;
        report.Plate(page, Palette.Ground);
        BuildReport(report, page.Inset(28, 24));
        // Centres the box: with 700x560 it starts 350 to the left of the frame's middle and 280
        // before it in height.
        Area place = new(Kit.Frame.MiddleX - LoginWidth / 2, Kit.Frame.MiddleY - LoginHeight / 2, LoginWidth, LoginHeight);
        Kit login = kit.Group(place, "Login");
        loginGroup = login.Fader;
        login.Plate(place, Palette.Raised);
        BuildLogin(login, place.Inset(28, 24));
    }

    private void BuildLogin(Kit kit, Area place)
    {
        kit.Label(place.CutTop(RowHeight, Gap), "Bug tracker", Lettering.Heading, Palette.Text);
        userField = kit.Field(place.CutTop(RowHeight, Gap), "", "User name");
        passwordField = kit.Field(place.CutTop(RowHeight, Gap), "", "Password");
        passwordField.Kind = TypedKind.Password;
        // Taken from the bottom before the notice is made, because the notice fills whatever is
        // left between the fields and the buttons.
        Area buttons = place.CutBottom(Kit.ButtonHeight);
        // Cutting from the right puts the first button outermost: Login stands at the edge and
        // Cancel to its left.
        kit.Button(buttons.CutRight(ButtonWidth, Gap), "Login", OnLogin, Rank.Main);
        cancelLogin = kit.Button(buttons.CutRight(ButtonWidth, Gap), "Cancel", CloseWindow);
        loginNotice = kit.Paragraph(place, "", Lettering.Small, Palette.Text);
    }

    private void BuildReport(Kit kit, Area place)
    {
        // The strips along the bottom are cut first and run across the full width. What remains
        // above them is then split into two columns.
        Area buttons = place.CutBottom(Kit.ButtonHeight, Gap);
        kit.Button(buttons.CutRight(ButtonWidth, Gap), "Send", OnSendReport, Rank.Main);
        cancelReport = kit.Button(buttons.CutRight(ButtonWidth, Gap), "Cancel", CloseWindow);
        kit.Button(buttons.CutRight(ButtonWidth, Gap), "Clear", ClearData);
        kit.Button(buttons.CutLeft(ButtonWidth, Gap), "Logout", OnLogout);
        logButton = kit.Button(buttons.CutLeft(ButtonWidth, Gap), "ATTACH LOG", OnAttachLog);
        kit.Button(buttons.CutLeft(ButtonWidth, Gap), "Screenshot", OnAttachScreenshot);
        reportNotice = kit.Label(place.CutBottom(NoticeHeight, Gap), "", Lettering.Small, Palette.Text);
        shots = kit.List(place.CutBottom(ShotHeight, Gap), vertical: false);

        // Leaves two equal columns with a double gap between them: of a width of 1000, the left
        // gets (1000 - 32) / 2 = 484, the gap 32 and the right the other 484.
        Area left = place.CutLeft((place.Width - Gap * 2) / 2, Gap * 2);
        // The one choice with a handler, since the category decides which extra row is shown and
        // who is proposed as assignee.
        category = Choice(kit, ref left, "Category", _ => OnChangeCategory());
        assignee = Choice(kit, ref left, "Assignee");
        reproducibility = Choice(kit, ref left, "Reproducibility");
        severity = Choice(kit, ref left, "Severity");
        priority = Choice(kit, ref left, "Priority");
        Kit missionPart = kit.Group(left, "Mission");
        missionRow = missionPart.Parent;
        Kit machinePart = kit.Group(left, "Machine");
        machineRow = machinePart.Parent;
        // A copy, so that cutting the mission field from it leaves left untouched. The machine
        // choice then takes the same place, which works because CheckCategory shows at most one of
        // the two rows.
        Area below = left;
        mission = missionPart.Field(below.CutTop(RowHeight, Gap), "", "Mission");
        machineId = Choice(machinePart, ref left, "Machine");

        // From here on place is the right column, as the left one has been cut away.
        summary = kit.Field(place.CutTop(RowHeight, Gap), "", "Summary");
        description = Tall(kit, ref place, "Description");
        steps = Tall(kit, ref place, "Steps to reproduce");
        additional = Tall(kit, ref place, "Additional information");
    }

    /// <summary>
    /// The column is passed by reference so that the caller's Area shrinks and the next choice
    /// lands below this one. The label takes 35 percent of the row, the list the rest after a gap.
    /// </summary>
    private static Dropdown Choice(Kit kit, ref Area column, string name, Action<int>? changed = null)
    {
        const float NameShare = 0.35f;
        Area row = column.CutTop(RowHeight, Gap);
        kit.Label(row.CutLeft(row.Width * NameShare, Gap), name, Lettering.Small, Palette.SoftText);
        return kit.Choice(row, [""], 0, changed);
    }

    private static InputField Tall(Kit kit, ref Area column, string name)
    {
        InputField field = kit.Field(column.CutTop(TallField, Gap), "", name);
        field.IsMultiLine = true;
        return field;
    }
}
