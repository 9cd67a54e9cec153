/*
 * Fills the upper part of a machine's card, both for machines in the company and for one that it
 * saves for. The constructor cuts its rows from the top of the caller's area and keeps the
 * controls; the two Show methods fill them and share ShowModel for all that concerns the model
 * itself. The row with the bar tells either the condition or the savings, and the row below it
 * either the running costs or the price. Figures arrive later through a callback, which checks
 * that the sheet still shows the same machine.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachineExistence;

namespace Kr.UI;

/// <summary>What a card tells of a machine: its picture, where it is, what it can do, how it is and what it costs.</summary>
public sealed class MachineSheet
{
    /// <summary>Width over height of the machines' pictures.</summary>
    private const float PictureShape = 1120f / 660;

    /// <summary>
    /// Space on the left and right of all rows below the picture.
    /// </summary>
    internal const float Margin = 20;

    /// <summary>From this width on there is room for three icons.</summary>
    private const float Roomy = 450;

    /// <summary>Some languages have one long word for a kind of machine, or for its work.</summary>
    internal const float SmallestKind = 20;

    private readonly LoadedPicture picture;
    private readonly Image sign, conditionIcon;
    private readonly KrUIStatusIcon status, needed;
    private readonly Text machineName, kind, figures, condition, cost, costName;
    /// <summary>
    /// The whole row for name and amount, which ShowMoney divides anew for every amount.
    /// </summary>
    private readonly Area costRow;
    private readonly Bar conditionBar;
    private readonly KrUIMachineFunctions functions;
    /// <summary>
    /// The machine of the latest ShowModel, by which a late answer is known to be out of date.
    /// </summary>
    private KrMachine.MachineData? shown;

    /// <summary>Takes as much from the top of the card as it needs.</summary>
    public MachineSheet(Kit kit, ref Area card)
    {
        // The height follows from the width: 448 / (1120 / 660) gives 264.
        Area top = card.CutTop(MathF.Round(card.Width / PictureShape), 8);
        // Built before the picture and therefore behind it; it can be seen as long as the picture
        // is transparent.
        sign = kit.Icon((Sprite?)null, top.MiddleX, top.MiddleY, 150, Palette.Edge);
        // This local image hides the field of the same name within the constructor.
        Image shown = kit.Picture(null, top, Kit.Corner);
        shown.Color = Color.Clear;
        shown.IsPointerTarget = false;
        picture = LoadedPicture.On(shown);
        status = KrUIStatusIcon.Build(kit, top.X + 20, top.Y + 18);
        needed = KrUIStatusIcon.Build(kit, top.X + 20, top.Bottom - 18 - KrUIStatusIcon.Height);
        // The area is the caller's own, passed by reference: it goes on with what is left, already
        // narrowed by the margin.
        card = card.Inset(Margin, 0);
        machineName = kit.Label(card.CutTop(46), "", Lettering.Heading, Palette.Text);
        Area below = card.CutTop(KrUIMachineFunctionsItem.Height, 4);
        // Measured after the margins are taken off: a card 490 wide has 450 left and gets two
        // icons, and a third needs more than that.
        int places = card.Width > Roomy ? 3 : 2;
        functions = KrUIMachineFunctions.Build(kit, below.CutRight(KrUIMachineFunctions.WidthWithDots(places), 12), places);
        kind = kit.Paragraph(below, "", Lettering.Small, Palette.SoftText);
        kind.Place = TextPlace.Middle;
        kind.IsAutoSized = true;
        kind.MaxSize = Lettering.Small.Size;
        kind.MinSize = SmallestKind;
        figures = kit.Label(card.CutTop(34, 2), "", Lettering.SmallStrong, Palette.Text);
        figures.MinSize = SmallestKind;
        Area state = card.CutTop(36);
        conditionIcon = kit.Icon("x50_Icons_RepairSpeed", state.X + 18, state.MiddleY, 34, Palette.SoftText);
        // Cut off before the bar is placed, as the bar is measured by what remains.
        condition = kit.Label(state.CutRight(96), "", Lettering.Strong, Palette.Text, TextAlign.Right);
        // Begins 52 in, beyond the icon, and ends 12 before the percentage, which together make
        // the 64. The 7 is half of its height and centres it.
        conditionBar = kit.Bar(new(state.X + 52, state.MiddleY - 7, state.Width - 64, 14), 0, Palette.Lime);
        Area money = card.CutTop(36);
        kit.Icon("x50_Icons_UpkeepCost", money.X + 18, money.MiddleY, 34, Palette.SoftText);
        money.CutLeft(52);
        // Amount and name are given the same area at first; ShowMoney separates them once the
        // texts are known.
        cost = kit.Label(money, "", Lettering.Strong, Palette.Text, TextAlign.Right);
        costName = kit.Label(money, "", Lettering.Small, Palette.SoftText);
        // Kept relative to the kit's own area, because ShowMoney hands it to UiRect.Cover and not
        // to the kit.
        costRow = money with { X = money.X - kit.Area.X, Y = money.Y - kit.Area.Y };
    }

    /// <param name="isNeeded">The running mission asks for it.</param>
    public void Show(KrMachine.MachineData machine, bool isNeeded = false)
    {
        ShowModel(machine, StateOf(machine));
        if (isNeeded) needed.SetStatus(KrText.fleet_needed.Translate(), Palette.Yellow);
        else needed.SetActive(false);
        bool isRented = machine.machineExistence == Rented;
        KrEconomyManager economy = KrEconomyManager.Instance;
        // A rented machine costs its rent, any other its maintenance at its present condition and
        // not at full health.
        ShowMoney(KrText.fleet_upkeep, MoneyText.Plain(isRented ? economy.GetMachineRentalCosts(machine.machineID)
            : economy.GetMachineMaintenanceCosts(machine.machineID, fullHealth: false)));
        ShowCondition(machine.MachineCondition);
    }

    /// <summary>A machine for which the company saves, how far it is, and what for.</summary>
    internal void Show(KrMissionGenerator.Goal goal)
    {
        KrMachine.MachineData machine = goal.Machine;
        ShowModel(machine, (KrText.fleet_next, Palette.Blue));
        if (goal.Job is not null) needed.SetStatus(MissionFacts.TellGainOf(goal.Job), Palette.Yellow);
        else needed.SetActive(false);
        int price = KrEconomyManager.Instance.GetMachineOffer(machine.machineID);
        int money = KrProfileManager.ActiveProfile.PlayerMoney;
        // Once the money is enough, the price stands alone; until then the row tells how much of
        // it is there.
        ShowMoney(KrText.fleet_price, money >= price ? MoneyText.Plain(price)
            : Written.In(KrText.fleet_saved, "{0} of {1}", MoneyText.Bare(money), MoneyText.Plain(price)));
        // Max keeps a price of 0 from being a divisor and makes this a division of floats: 250 of
        // 1000 gives 0.25, where whole numbers would give 0.
        ShowSavings(money / MathF.Max(1, price));
    }

    private void ShowModel(KrMachine.MachineData machine, (KrText Name, Color Color) state)
    {
        // Set before the figures are asked for, since the callback below compares with it.
        shown = machine;
        picture.Show($"UI/Machines/{machine.machineID}");
        sign.Sprite = SignOf(machine);
        status.SetStatus(state.Name.Translate()
            + (machine.IsUnlocked ? "" : $" · {KrText.missions_fromLevel.Translate(machine.UnlockLevel)}"), state.Color);
        machineName.Content = KrTextManager.GetTranslation(machine.machineID);
        kind.Content = machine.KindName;
        functions.SetupSprites(machine.functionCategories, showWorkingHeight: true);
        // Emptied at once, so that the figures of the machine before don't stand under the new
        // name while the new ones are awaited.
        figures.Content = "";
        KrMachineManager.Instance.LoadModelAhead(machine); // it may come into the world next
        // Only a machine that the company doesn't have is compared with its own. Those must be
        // measured too before MachineGain.Tell can weigh them, so all are awaited together.
        KrMachine.MachineData[] compared = machine.machineExistence == None ? MachineGain.FindCompared(machine) : [];
        KrMachineFigures.Await(compared.Append(machine), () =>
        {
            // The sheet may show another machine by the time the measuring is done; its line must
            // not be overwritten.
            if (shown == machine) figures.Content = MachineGain.Tell(machine, compared);
        });
    }

    private void ShowCondition(float share)
    {
        // Set every time, as ShowSavings puts another icon in the same place.
        conditionIcon.Sprite = Icons.Find("x50_Icons_RepairSpeed");
        conditionBar.Jump(share);
        // The limits belong to the lower colour: 0.6 is yellow and 0.3 is red.
        conditionBar.Color = share switch { > 0.6f => Palette.Lime, > 0.3f => Palette.Yellow, _ => Palette.BrightRed };
        condition.Content = Written.Percent(share);
    }

    /// <param name="share">How much of its price the company has.</param>
    private void ShowSavings(float share)
    {
        share = MathF.Min(1, share);
        conditionIcon.Sprite = Icons.Find("x50_Icons_Money");
        conditionBar.Jump(share);
        conditionBar.Color = share < 1 ? Palette.Yellow : Palette.Lime;
        // Rounded down, so that 100 percent appears only when the whole price is there: 0.996
        // becomes 0.99.
        condition.Content = Written.Percent(MathF.Floor(share * 100) / 100);
    }

    /// <summary>Stands in the place of a picture that is not there, or not yet.</summary>
    internal static Sprite? SignOf(KrMachine.MachineData machine) => machine.functionCategories.Count > 0
        ? KrUIManager.GetIcon(KrUIMachineFunctionsItem.IconOf(machine.functionCategories[0].category)) : null;

    /// <summary>
    /// The first match counts, so a rented machine is called rented even while it is driven. The
    /// test for an instance keeps a machine without one from being equal to a current machine that
    /// is missing.
    /// </summary>
    private static (KrText, Color) StateOf(KrMachine.MachineData machine) => machine.machineExistence switch
    {
        Stored => (KrText.fleet_inHall, Palette.Text),
        Rented => (KrText.fleet_rented, Palette.Blue),
        _ when machine.machineInstance && machine.machineInstance == KrMachineManager.CurrentMachine =>
            (KrText.fleet_driven, Palette.Yellow),
        _ => (KrText.fleet_atWork, Palette.Lime),
    };

    private void ShowMoney(KrText name, string amount)
    {
        costName.Content = name.Translate();
        cost.Content = amount;
        Area row = costRow; // the name has all the room that the amount leaves
        // The amount must be written before its width is asked for. The cut changes the local copy
        // only, so the next call starts from the full row again.
        cost.UiRect.Cover(row.CutRight(cost.PreferredWidth + 1, 12));
        costName.UiRect.Cover(row);
    }
}
