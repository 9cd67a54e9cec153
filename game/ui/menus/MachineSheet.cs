/*
 * Lays out a machine's picture, status, name, jobs, condition and cost at the top of a card that
 * the caller owns, and fills them on request. The constructor builds the controls and shortens the
 * caller's area; Show may then be called again and again, each time with another machine or the
 * same one. It has no buttons and no callbacks, so whatever can be done with the machine is up to
 * the caller.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachineExistence;

namespace Kr.UI;

/// <summary>What a card tells of a machine: its picture, where it is, what it can do, how it is and what it costs.</summary>
public sealed class MachineSheet
{
    /// <summary>Width over height of the machines' pictures.</summary>
    private const float PictureShape = 1120f / 660;

    private const int JOBS = 3;

    private static readonly Sprite stroke = Sprite.Drawn("Stroke", 12, 12, static pen => pen.Fill(new(0, 3, 12, 6), pen.Color));

    private readonly Image picture;
    private readonly KrUIStatusIcon status;
    private readonly Text machineName, kind, condition, cost, costName;
    private readonly Bar conditionBar;
    /// <summary>
    /// Slot i shows functionCategories[i]; slot 0 is the rightmost.
    /// </summary>
    private readonly (SceneObject Plate, Image Icon, Rating Rank)[] jobs = new (SceneObject, Image, Rating)[JOBS];
    private string shownPicture = "";

    /// <summary>Takes as much from the top of the card as it needs.</summary>
    public MachineSheet(Kit kit, ref Area card)
    {
        // The height follows from the width, so the picture keeps its shape: a card 560 wide gives
        // 560 / (1120 / 660) = 330. The cut shortens the caller's area as well.
        Area top = card.CutTop(MathF.Round(card.Width / PictureShape), 24);
        picture = kit.Picture(null, top, Kit.Corner);
        picture.IsPointerTarget = false;
        status = KrUIStatusIcon.Build(kit, top.X + 20, top.Y + 18);
        // Narrows the area by 28 on each side after the picture has used the full width. The
        // caller gets it back this way, so what he adds below lines up with the text without a
        // further inset.
        card = card with { X = card.X + 28, Width = card.Width - 56 };
        Area head = card.CutTop(84, 14);
        // The jobs take 3 * 72 = 216 from the right before the labels are made, which keeps the
        // name clear of the plates.
        BuildJobs(kit, head.CutRight(JOBS * 72));
        machineName = kit.Label(head.CutTop(46), "", Lettering.Heading, Palette.Text);
        kind = kit.Label(head, "", Lettering.Small, Palette.SoftText);
        Area state = card.CutTop(40, 4);
        kit.Icon("x50_Icons_RepairSpeed", state.X + 18, state.MiddleY, 34, Palette.SoftText);
        condition = kit.Label(state.CutRight(96), "", Lettering.Strong, Palette.Text, TextAlign.Right);
        // Uses what the percentage has left of the row, so it has to come after that cut.
        conditionBar = kit.Bar(new(state.X + 52, state.MiddleY - 7, state.Width - 64, 14), 0, Palette.Lime);
        Area money = card.CutTop(40);
        kit.Icon("x50_Icons_UpkeepCost", money.X + 18, money.MiddleY, 34, Palette.SoftText);
        cost = kit.Label(money.CutRight(230), "", Lettering.Strong, Palette.Text, TextAlign.Right);
        costName = kit.Label(money with { X = money.X + 52, Width = money.Width - 52 }, "", Lettering.Small, Palette.SoftText);
    }

    /// <summary>What the machine can do, the main job at the right; one to four strokes tell how well.</summary>
    private void BuildJobs(Kit kit, Area row)
    {
        for (int i = 0; i < JOBS; i++)
        {
            Kit job = kit.Group(row.CutRight(64, 8), "Job");
            Area place = job.Area;
            job.Plate(place, Palette.Control).IsPointerTarget = false;
            Image icon = job.Icon((Sprite?)null, place.MiddleX, place.Y + 32, 42, Palette.Text);
            // Four strokes are the most it can show, which fits the highest rank of 8 in ShowJobs.
            Rating rank = job.Place("Rank", new(place.X + 8, place.Bottom - 18, 48, 11)).Add<Rating>();
            (rank.Sign, rank.All, rank.Color, rank.IsPointerTarget) = (stroke, 4, Palette.Yellow, false);
            jobs[i] = (job.Parent, icon, rank);
        }
    }

    /// <summary>
    /// Writes every control anew, so nothing of the machine shown before remains.
    /// </summary>
    public void Show(KrMachine.MachineData machine)
    {
        ShowPicture($"UI/Machines/{machine.machineID}");
        (KrText state, Color color) = StateOf(machine);
        status.SetStatus(state.Translate(), color);
        machineName.Content = KrTextManager.GetTranslation(machine.machineID);
        kind.Content = KrTextManager.GetTranslation(machine.machineClass);
        ShowJobs(machine);
        conditionBar.Jump(machine.MachineCondition);
        // Exactly 0.6 counts as yellow and exactly 0.3 as red; 0.45 shows 45 % in yellow.
        conditionBar.Color = machine.MachineCondition switch { > 0.6f => Palette.Lime, > 0.3f => Palette.Yellow, _ => Palette.BrightRed };
        condition.Content = $"{machine.MachineCondition * 100:0} %";
        ShowCost(machine);
    }

    private void ShowPicture(string path)
    {
        // Stops a repeated Show of the same kind of machine from releasing the picture that is
        // still on the card.
        if (path == shownPicture) return;
        if (shownPicture.Length > 0) Resources.Release<Sprite>(shownPicture);
        shownPicture = path;
        picture.Show(Pictures.Find(path));
    }

    /// <summary>
    /// Where the machine is kept goes before who drives it: the driven arm is reached only if it is
    /// not at the trader, stored or rented. Without the test of machineInstance, two nulls would
    /// count as a match.
    /// </summary>
    private static (KrText, Color) StateOf(KrMachine.MachineData machine) => machine.machineExistence switch
    {
        None => (KrText.fleet_atTrader, Palette.Blue),
        Stored => (KrText.fleet_inHall, Palette.Text),
        Rented => (KrText.fleet_rented, Palette.Blue),
        _ when machine.machineInstance && machine.machineInstance == KrMachineManager.CurrentMachine => (KrText.fleet_driven, Palette.Yellow),
        _ => (KrText.fleet_atWork, Palette.Lime),
    };

    private void ShowJobs(KrMachine.MachineData machine)
    {
        // Categories beyond the third are left out, and plates without a category are hidden.
        for (int i = 0; i < JOBS; i++)
        {
            bool isThere = i < machine.functionCategories.Count;
            jobs[i].Plate.SetActive(isThere);
            if (!isThere) continue;
            jobs[i].Icon.Sprite = KrUIManager.GetIcon(KrUIManager.GetMachineCategoryThumb(machine.functionCategories[i].category));
            // The position of the highest set bit, counted from one: rank 4 is binary 100 and
            // gives 3 strokes.
            jobs[i].Rank.Value = System.Numerics.BitOperations.Log2((uint)machine.functionCategories[i].rank) + 1;
        }
    }

    private void ShowCost(KrMachine.MachineData machine)
    {
        bool isForSale = machine.machineExistence == None;
        IKrEconomy economy = KrProfileLinks.Economy;
        // Rounded before it is formatted; fullHealth is false, so the upkeep is not asked for as
        // that of a machine in full health.
        int amount = KrMoney.Round(isForSale ? economy.GetMachinePrice(machine.machineID) : economy.GetMachineMaintenanceCosts(machine.machineID, fullHealth: false));
        costName.Content = (isForSale ? KrText.fleet_price : KrText.fleet_upkeep).Translate();
        cost.Content = KrUIHelper.GetMoneyString(amount, KrUIHelper.KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: true);
    }
}
