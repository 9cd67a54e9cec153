/*
 * Builds a card for one machine and writes that machine's state into it. Build makes the plate,
 * its press handlers and, through Fill, the controls, which stay blank until RefreshCellView reads
 * Item from the base class. Every handler hands Item to one of the public callbacks, so the card
 * itself neither buys, stores nor sells. RefreshCellView calls the Show methods, which overwrite
 * what an earlier machine left behind; it therefore needs Fill to have run.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachineExistence;

namespace Kr.UI;

/// <summary>A machine of the fleet or of the trader: what it looks like, what it can do, how it is, and what can be done with it.</summary>
public sealed class KrUICardMachine : KrUICard<KrMachine.MachineData>
{
    private const int JOBS = 3;

    private Image picture = null!, statusDot = null!;
    private Text status = null!, machineName = null!, kind = null!, condition = null!, cost = null!, costName = null!;
    private Bar conditionBar = null!;
    /// <summary>
    /// The index is that of the machine's functionCategories, and slot 0 is the rightmost plate.
    /// </summary>
    private readonly (SceneObject Plate, Image Icon, Rating Rank)[] jobs = new (SceneObject, Image, Rating)[JOBS];
    private KrUIButton main = null!, store = null!, sell = null!;
    private ControlLook mainLook = null!;
    /// <summary>
    /// Path of the picture now shown, kept so that it can be released; empty until the first one.
    /// </summary>
    private string shownPicture = "";

    /// <summary>Told what the player wants with the machine.</summary>
    public Action<KrMachine.MachineData>? Chosen, Storing, Selling;

    public static KrUICardMachine Build(SceneObject parent, float height)
    {
        SceneObject made = parent.AddChild("Machine");
        made.UiRect.Pin(new(0, 1), new(0.5f), Vector2.Zero, new(KrUICardsScreen<KrMachine.MachineData>.CardWidth, height));
        Image plate = made.Add<Image>();
        (plate.Color, plate.Corner) = (Palette.Ground, Kit.Corner);
        KrUICardMachine card = made.Add<KrUICardMachine>();
        Kit kit = Kit.In(made);
        // Item is read when the press comes, not when the card is built, so the same handler
        // serves whatever machine the card holds by then.
        card.Button = kit.Pressable<KrUIButton>(plate, () => card.Chosen?.Invoke(card.Item!));
        card.Button.onLongPress += () => card.Storing?.Invoke(card.Item!);
        card.Fill(kit, kit.Area);
        return card;
    }

    /// <summary>
    /// Each Cut call takes a strip off the area and leaves the rest, so the order of the calls is
    /// the layout. The area is a copy; the caller's stays whole.
    /// </summary>
    private void Fill(Kit kit, Area card)
    {
        Area top = card.CutTop(330);
        picture = kit.Picture(null, top, Kit.Corner);
        // The picture lies over the plate that carries the card's button; as a pointer target it
        // would take the press for itself.
        picture.IsPointerTarget = false;
        Area chip = new(top.X + 20, top.Y + 18, 210, 44);
        Image glass = kit.Plate(chip, Palette.DarkGlass, 22);
        glass.IsPointerTarget = false;
        statusDot = kit.Disc(chip.X + 24, chip.MiddleY, 8, Palette.Lime);
        statusDot.IsPointerTarget = false;
        // The text starts 42 in, past the dot, and is 210 - 56 = 154 wide, which leaves 14 free at
        // the right end of the chip.
        status = kit.Label(chip with { X = chip.X + 42, Width = chip.Width - 56 }, "", Lettering.SmallStrong, Palette.Text);

        // The buttons are cut from the bottom before anything is cut from the top, so they keep
        // their place at the lower edge whatever the rows above use.
        Area inside = card.Inset(28, 24), buttons = inside.CutBottom(Kit.ButtonHeight, 16);
        BuildButtons(kit, buttons);
        Area head = inside.CutTop(84, 14);
        // Cut before the name and the kind, so that both end where the plates begin. Each plate
        // takes 64 and a gap of 8, hence 72 for each job.
        BuildJobs(kit, head.CutRight(JOBS * 72));
        machineName = kit.Label(head.CutTop(46), "", Lettering.Heading, Palette.Text);
        kind = kit.Label(head, "", Lettering.Small, Palette.SoftText);
        Area state = inside.CutTop(40, 4);
        kit.Icon("x50_Icons_RepairSpeed", state.X + 18, state.MiddleY, 34, Palette.SoftText);
        condition = kit.Label(state.CutRight(96), "", Lettering.Strong, Palette.Text, TextAlign.Right);
        // Measured after the percentage has taken its 96 from the right: the bar starts 52 in,
        // past the icon, and ends 12 before what remains.
        conditionBar = kit.Bar(new(state.X + 52, state.MiddleY - 7, state.Width - 64, 14), 0, Palette.Lime);
        Area money = inside.CutTop(40);
        kit.Icon("x50_Icons_UpkeepCost", money.X + 18, money.MiddleY, 34, Palette.SoftText);
        cost = kit.Label(money.CutRight(230), "", Lettering.Strong, Palette.Text, TextAlign.Right);
        costName = kit.Label(money with { X = money.X + 52, Width = money.Width - 52 }, "", Lettering.Small, Palette.SoftText);
    }

    /// <summary>
    /// Sell is cut first and so stands at the far right, store beside it; the main button gets the
    /// width that is left.
    /// </summary>
    private void BuildButtons(Kit kit, Area row)
    {
        sell = kit.SignButton<KrUIButton>(row.CutRight(Kit.ButtonHeight, 12), "x50_Icons_Money", () => Selling?.Invoke(Item!));
        store = kit.SignButton<KrUIButton>(row.CutRight(Kit.ButtonHeight, 12), "x50_Icons_VehicleHallStore", () => Storing?.Invoke(Item!));
        main = kit.Button<KrUIButton>(row, "", () => Chosen?.Invoke(Item!), icon: "x50_Icons_Drive");
        main.Object.Name = "Main";
        (store.Object.Name, sell.Object.Name) = ("Store", "Sell");
        mainLook = main.Get<ControlLook>()!;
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
            Rating rank = job.Place("Rank", new(place.X + 8, place.Bottom - 18, 48, 11)).Add<Rating>();
            (rank.Sign, rank.All, rank.Color, rank.IsPointerTarget) = (stroke, 4, Palette.Yellow, false);
            jobs[i] = (job.Parent, icon, rank);
        }
    }

    /// <summary>
    /// A bar 6 high in the middle of a 12 by 12 field, drawn once and shared by the cards.
    /// </summary>
    private static readonly Sprite stroke = Sprite.Drawn("Stroke", 12, 12, static pen => pen.Fill(new(0, 3, 12, 6), pen.Color));

    /// <summary>
    /// Without an item the card keeps its last content.
    /// </summary>
    public override void RefreshCellView()
    {
        if (Item is not { } machine) return;
        ShowPicture($"UI/Machines/{machine.machineID}");
        (string state, Color color) = StateOf(machine);
        (status.Content, statusDot.Color) = (state, color);
        machineName.Content = KrTextManager.GetTranslation(machine.machineID);
        kind.Content = KrTextManager.GetTranslation(machine.machineClass);
        ShowJobs(machine);
        conditionBar.Jump(machine.MachineCondition);
        // The limits belong to the lower colour: exactly 0.6 is yellow and exactly 0.3 is red. The
        // text is rounded, so 0.604 reads 60 % and is still lime.
        conditionBar.Color = machine.MachineCondition switch { > 0.6f => Palette.Lime, > 0.3f => Palette.Yellow, _ => Palette.BrightRed };
        condition.Content = $"{machine.MachineCondition * 100:0} %";
        ShowCost(machine);
        ShowActions(machine);
    }

    private void ShowPicture(string path)
    {
        // The same machine is often refreshed with only its state changed; its picture must then
        // be neither released nor looked up again.
        if (path == shownPicture) return;
        if (shownPicture.Length > 0) Resources.Release<Sprite>(shownPicture);
        shownPicture = path;
        picture.Show(Pictures.Find(path));
    }

    /// <summary>
    /// The arms are tried from the top, so a rented machine is called rented even while it is
    /// driven. The test of machineInstance keeps a machine without an instance from matching when
    /// there is no current machine either, as null would equal null.
    /// </summary>
    private static (string, Color) StateOf(KrMachine.MachineData machine) => machine.machineExistence switch
    {
        None => (KrText.fleet_atTrader.Translate(), Palette.Blue),
        Stored => (KrText.fleet_inHall.Translate(), Palette.Text),
        Rented => (KrText.fleet_rented.Translate(), Palette.Blue),
        _ when machine.machineInstance && machine.machineInstance == KrMachineManager.CurrentMachine => (KrText.fleet_driven.Translate(), Palette.Yellow),
        _ => (KrText.fleet_atWork.Translate(), Palette.Lime),
    };

    /// <summary>
    /// Shows the first three categories at most and hides the plates that are left over, since they
    /// may still carry another machine's icons.
    /// </summary>
    private void ShowJobs(KrMachine.MachineData machine)
    {
        for (int i = 0; i < JOBS; i++)
        {
            bool isThere = i < machine.functionCategories.Count;
            jobs[i].Plate.SetActive(isThere);
            if (!isThere) continue;
            jobs[i].Icon.Sprite = KrUIManager.GetIcon(KrUIManager.GetMachineCategoryThumb(machine.functionCategories[i].category));
            // Ranks are read as powers of two: 1, 2, 4 and 8 give 1, 2, 3 and 4 strokes. Log2 of 0
            // is 0 here, so a rank of 0 also shows one stroke.
            jobs[i].Rank.Value = System.Numerics.BitOperations.Log2((uint)machine.functionCategories[i].rank) + 1;
        }
    }

    /// <summary>
    /// A machine at the trader shows its price, any other its upkeep; label and amount hang on the
    /// same flag and so cannot disagree.
    /// </summary>
    private void ShowCost(KrMachine.MachineData machine)
    {
        bool isForSale = machine.machineExistence == None;
        IKrEconomy economy = KrProfileLinks.Economy;
        int amount = KrMoney.Round(isForSale ? economy.GetMachinePrice(machine.machineID) : economy.GetMachineMaintenanceCosts(machine.machineID, fullHealth: false));
        costName.Content = (isForSale ? KrText.fleet_price : KrText.fleet_upkeep).Translate();
        cost.Content = KrUIHelper.GetMoneyString(amount, KrUIHelper.KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: true);
    }

    /// <summary>
    /// The locked arm must come before the plain None arm, which would otherwise offer the machine
    /// for sale. A locked machine keeps its button enabled, so Chosen is raised for it too and the
    /// receiver has to tell the cases apart; only a towable one that is neither at the trader nor
    /// stored has it disabled.
    /// </summary>
    private void ShowActions(KrMachine.MachineData machine)
    {
        bool isDriven = machine.machineInstance && machine.machineInstance == KrMachineManager.CurrentMachine, isOwn = machine.IsOwnedByPlayer;
        (KrText text, KrSprite icon, bool canDo) = machine.machineExistence switch
        {
            None when !machine.IsUnlocked => (KrText.fleet_locked, KrSprite.x100_Icons_Lock, true),
            None => (KrText.fleet_buy, KrSprite.x50_Icons_PurchaseMachine, true),
            Stored => (KrText.fleet_takeOut, KrSprite.x50_Icons_VehicleHallRetrieve, true),
            _ when machine.IsTowable => (KrText.fleet_trailer, KrSprite.x50_Icons_Coupling, false),
            _ => (isDriven ? KrText.company_stay : KrText.fleet_drive, KrSprite.x50_Icons_Drive, true),
        };
        main.textLabel!.Content = text.Translate();
        main.SetSpriteIcon(icon);
        main.SetEnabled(canDo);
        mainLook.SetRank(isDriven ? Rank.Main : Rank.Other);
        store.SetActive(isOwn && machine.machineExistence != Stored);
        sell.SetActive(isOwn);
    }
}
