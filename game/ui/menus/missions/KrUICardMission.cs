/*
 * Builds and fills a mission card of fixed width for a recycling list. Build makes the objects
 * once and leaves their texts empty; RefreshCellView then writes the mission held in Item into
 * them, and does so again when the card is given another one. Presses go out through Accepting and
 * Reading, which are read at the moment of the press, so the owner may set them after Build.
 */
using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>A mission on offer: where it is, what it asks for and what it brings.</summary>
public sealed class KrUICardMission : KrUICard<KrMissionMetaData>
{
    public const float Width = 444;

    private const float PictureHeight = 156;
    private const int HighestDifficulty = 5, MostMachines = 4;
    private const float HammerSize = 24;

    private Image picture = null!;
    private Image fallback = null!;
    private SceneObject darkness = null!;
    private KrUIStatusIcon badge = null!;
    private KrUIStatusIcon time = null!;
    private Text title = null!;
    private PlaceOfMission place = null!;
    private Text description = null!;
    private Text money = null!;
    private Text experience = null!;
    private Rating difficulty = null!;
    private CostLine left = null!;
    private NeededMachines machines = null!;
    private KrUIButton main = null!;

    /// <summary>Raised when the player wants to accept the mission, or to read more of it.</summary>
    public Action<KrMissionMetaData>? Accepting, Reading;

    public static KrUICardMission Build(SceneObject parent, float height)
    {
        SceneObject made = parent.AddChild("Mission");
        made.UiRect.Pin(new(0, 1), new(0.5f), Vector2.Zero, new(Width, height));
        Image plate = made.Add<Image>();
        plate.Color = Palette.Ground;
        plate.Corner = Kit.Corner;
        KrUICardMission card = made.Add<KrUICardMission>();
        Kit kit = Kit.In(made);
        // Button must be set before Fill runs, because BuildButtons hands it on to the info
        // button. The handler reads Item when pressed, so a reused card opens the mission it shows
        // now.
        card.Button = kit.Pressable<KrUICardButton>(plate, () => card.Reading?.Invoke(card.Item!));
        card.Fill(kit, kit.Area);
        return card;
    }

    /// <summary>
    /// Cuts take strips off the same area, so their order is the layout: buttons, pay, what is left
    /// and machines are stacked from the bottom up, title and place from the top down. The
    /// description gets what remains in between, so a lower card or a new part makes it shorter.
    /// </summary>
    private void Fill(Kit kit, Area card)
    {
        Area top = card.CutTop(PictureHeight, 14);
        BuildPicture(kit, top);
        Area inside = card.Inset(24, 0);
        inside.Height -= 24;
        BuildButtons(kit, inside.CutBottom(Kit.ButtonHeight, 12));
        Area pay = inside.CutBottom(44, 8);
        // The money may reach 8 past the middle of the row and the experience starts 20 past it,
        // so 12 stay free between them.
        money = kit.Fact(pay.X - 2, pay.MiddleY, "x38_Icons_Money", "", Palette.Yellow, room: pay.Width / 2 + 10);
        experience = kit.Fact(pay.MiddleX + 20, pay.MiddleY, "x640_RatingStars", "", Palette.Green, room: pay.Width / 2 - 20);
        left = new CostLine(kit, inside.CutBottom(CostLine.Height, 4), KrText.missions_left);
        machines = new NeededMachines(kit, inside.CutBottom(NeededMachines.HeightOf(MostMachines), 10), MostMachines);
        title = kit.Label(inside.CutTop(46), "", Lettering.Heading, Palette.Text);
        Area where = inside.CutTop(36, 6);
        Area hammers = where.CutRight(Rating.WidthOf(HighestDifficulty, HammerSize), 12);
        difficulty = kit.Rating(hammers.X, where.MiddleY, "x30_Icons_Hammer", 1, HighestDifficulty, HammerSize, Palette.Text);
        place = new(kit.Fact(where.X - 6, where.MiddleY, "map_arrow", "", Palette.Blue, Lettering.Small, Palette.Blue, where.Width));
        description = kit.Paragraph(inside, "", Lettering.Small, Palette.SoftText);
        description.Overflow = TextOverflow.Dots;
    }

    private void BuildPicture(Kit kit, Area top)
    {
        fallback = kit.Icon("x100_Icons_ConstructionSite", top.MiddleX, top.MiddleY, 110, Palette.Edge);
        picture = kit.Picture(null, top, Kit.Corner);
        picture.IsPointerTarget = false;
        kit.Fade(top.Below(top.MiddleY + 10), Palette.Ground.WithAlpha(0), Palette.Ground);
        darkness = kit.Locked(top).Parent;
        badge = KrUIStatusIcon.Build(kit, top.X + 16, top.Y + 14);
        time = KrUIStatusIcon.Build(kit, top.X + 16, top.Bottom - KrUIStatusIcon.Height - 8);
    }

    private void BuildButtons(Kit kit, Area row)
    {
        KrUICardPart info = kit.IconButton<KrUICardPart>(row.CutRight(Kit.ButtonHeight, 12), "x50_Icons_Info",
            () => Reading?.Invoke(Item!));
        info.Object.Name = "Details";
        info.Card = Button;
        main = kit.Button<KrUIButton>(row, "", () => Accepting?.Invoke(Item!));
        main.Object.Name = "Accept";
        main.Navigation = Navigation.None; // keys select the whole card, and read more of it
    }

    public override void RefreshCellView()
    {
        if (Item is not { } mission) return;
        KrMissionRequirements needs = mission.MissionRequirements;
        // A reason comes from the mission's requirements and also darkens the picture further
        // down. Another mission in the way changes the button alone, and the picture stays bright.
        string? reason = MissionFacts.ReasonWhyNot(needs);
        string? obstacle = reason ?? MissionFacts.OtherMission();
        Sprite? found = MissionPictures.Find(mission);
        picture.Sprite = found;
        // Without a sprite the picture is made transparent, so that it does not cover the fallback
        // icon. Both are set whatever was found, since a reused card may have shown the opposite.
        picture.Color = found is null ? Color.Clear : Color.White;
        fallback.Object.SetActive(found is null);
        darkness.SetActive(reason is not null);
        ShowBadge(mission);
        time.SetStatus(Icons.Find("x34_Icons_Clock"), KrText.missions_minutes.Translate(mission.timePrediction));
        time.SetActive(mission.timePrediction > 0);
        title.Content = MissionFacts.NameOf(mission);
        place.Show(mission);
        ShowDescription(mission);
        int pay = MissionFacts.PayOf(mission);
        float material = MissionNeeds.MaterialCostOf(mission);
        money.Content = MoneyText.Plain(pay);
        // With a pay of 1000 and material for 300 the line shows 700. Without material it gets 0,
        // and CostLine hides itself.
        left.Show(material > 0 ? pay - material : 0);
        experience.Content = KrText.missions_experience.Translate(MissionFacts.ExperienceOf(mission));
        difficulty.Value = mission.difficulty;
        machines.Show(KrMachineNeed.Of(mission));
        main.textLabel!.Content = obstacle ?? KrText.missions_accept.Translate();
        main.SetEnabled(obstacle is null, keepFunctionalityActive: true);
    }

    /// <summary>The machines stand right below: of many steps, only the first are named.</summary>
    private void ShowDescription(KrMissionMetaData mission)
    {
        description.Content = MissionFacts.Describe(mission);
        // Of four steps, the text is tried whole, then with 3, 2 and 1, until it fits. If one step
        // is still too long, the dots end it; a mission with a single step is not shortened here.
        for (int steps = mission.submissions.Count - 1; steps > 0 && description.IsCutOff; steps--)
            description.Content = MissionFacts.Describe(mission, steps);
    }

    private void ShowBadge(KrMissionMetaData mission)
    {
        bool isSeen = KrProfileManager.ActiveProfile.Data.PlayerStats.MissionIsSeen(mission.missionID);
        // Played goes before new, so a played mission that was not marked as seen still gets the
        // played badge.
        if (mission.WasPlayed) badge.SetStatus(KrText.missions_played.Translate(), Palette.Lime);
        else if (!isSeen) badge.SetStatus(KrText.missions_new.Translate(), Palette.Yellow);
        else badge.SetActive(false);
    }
}
