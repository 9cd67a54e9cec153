using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachineExistence;

namespace Kr.UI;

/// <summary>A machine of the fleet or of the dealer: what it looks like, what it can do, how it is, and what can be done with it.</summary>
public sealed class KrUICardMachine : KrUICard<KrMachine.MachineData>
{
    /// <summary>Three cards with gaps fill a page beside the company's rooms.</summary>
    public const float Width = 444;

    private const float Margin = MachineSheet.Margin, RowGap = 12, BuyWidth = 152;

    private MachineSheet sheet = null!;
    private KrUIButton main = null!, store = null!, home = null!, sell = null!, repair = null!, buy = null!;
    private HudName storeName = null!;
    private Area iconRow;

    /// <summary>Raised when the player chooses, stores or gives back, sends home, sells, repairs or buys the machine.</summary>
    public Action<KrMachine.MachineData>? Chosen, Storing, SendingHome, Selling, Repairing, Buying;

    /// <summary>The running mission asks for this machine. Set before the card shows it.</summary>
    public bool IsNeeded { get; set; }

    public static KrUICardMachine Build(SceneObject parent, float height)
    {
        SceneObject made = parent.AddChild("Machine");
        made.UiRect.Pin(new(0, 1), new(0.5f), Vector2.Zero, new(Width, height));
        Image plate = made.Add<Image>();
        plate.Color = Palette.Ground;
        plate.Corner = Kit.Corner;
        KrUICardMachine card = made.Add<KrUICardMachine>();
        Kit kit = Kit.In(made);
        card.Button = kit.Pressable<KrUICardButton>(plate, () => card.Chosen?.Invoke(card.Item!));
        card.Button.onLongPress += () => card.Storing?.Invoke(card.Item!);
        card.Fill(kit, kit.Area);
        return card;
    }

    private void Fill(Kit kit, Area card)
    {
        Area buttons = card.CutBottom(2 * Kit.ButtonHeight + RowGap + Margin).Inset(Margin, 0);
        buttons.Height -= Margin;
        BuildButtons(kit, buttons.CutBottom(Kit.ButtonHeight, RowGap), buttons);
        sheet = new MachineSheet(kit, ref card);
    }

    /// <summary>The large button has a row of its own below the others.</summary>
    private void BuildButtons(Kit kit, Area row, Area icons)
    {
        iconRow = icons;
        store = AddIcon(kit, icons, "x50_Icons_VehicleHallStore", "Store", () => Storing?.Invoke(Item!));
        home = AddIcon(kit, icons, "x50_Icons_ResetToHomebase", "Home", () => SendingHome?.Invoke(Item!));
        sell = AddIcon(kit, icons, "x50_Icons_Money", "Sell", () => Selling?.Invoke(Item!));
        repair = AddIcon(kit, icons, "x50_Icons_RepairSpeed", "Repair", () => Repairing?.Invoke(Item!));
        buy = kit.Button<KrUICardPart>(icons with { Width = BuyWidth }, "", () => Buying?.Invoke(Item!));
        buy.Object.Name = "Buy";
        ((KrUICardPart)buy).Card = Button;
        storeName = HudName.Put(store, 0, above: true, new(KrText.fleet_store)); // the page cuts off what begins left of the first card
        HudName.Put(home, 0, above: true, new(KrText.fleet_home));
        HudName.Put(sell, 1, above: true, new(KrText.fleet_sell));
        HudName.Put(repair, 1, above: true, new(KrText.hall_repair));
        main = kit.Button<KrUIButton>(row, "", () => Chosen?.Invoke(Item!), icon: "x50_Icons_Drive");
        main.Object.Name = "Main";
        CardAction.Join(Button, main);
    }

    private KrUIButton AddIcon(Kit kit, Area row, string icon, string name, Action clicked)
    {
        KrUICardPart button = kit.IconButton<KrUICardPart>(row with { Width = Kit.ButtonHeight }, icon, clicked);
        button.Card = Button;
        button.Object.Name = name;
        return button;
    }

    public override void RefreshCellView()
    {
        if (Item is not { } machine) return;
        sheet.Show(machine, IsNeeded);
        ShowActions(machine);
    }

    private void ShowActions(KrMachine.MachineData machine)
    {
        bool isDriven = machine.machineInstance && machine.machineInstance == KrMachineManager.CurrentMachine;
        bool isStored = machine.machineExistence == Stored;
        bool isRented = machine.machineExistence == Rented;
        (KrText text, KrSprite icon, bool canDo) = isStored ? (KrText.fleet_takeOut, KrSprite.x50_Icons_VehicleHallRetrieve, true)
            : machine.IsTowable ? (KrText.fleet_trailer, KrSprite.x50_Icons_Coupling, false)
            : (isDriven ? KrText.company_stay : KrText.fleet_drive, KrSprite.x50_Icons_Drive, true);
        main.textLabel!.Content = text.Translate();
        main.SetSpriteIcon(icon);
        main.SetEnabled(canDo);
        store.SetSpriteIcon(isRented ? KrSprite.x50_Icons_RentMachine : KrSprite.x50_Icons_VehicleHallStore);
        storeName.Tell(new(isRented ? KrText.restitute : KrText.fleet_store));
        store.SetActive(isRented || machine.machineExistence == Purchased);
        home.SetActive(machine.IsInstantiated);
        sell.SetActive(machine.IsOwnedByPlayer);
        buy.SetActive(isRented && machine.IsToBuy);
        buy.textLabel!.Content = KrText.fleet_buy.Translate();
        repair.SetActive(machine.IsOwnedByPlayer && machine.IsWorn);
        LayOutButtons();
    }

    /// <summary>Selling has a place of its own: it must not come under the mouse when the machine has just been stored.</summary>
    private void LayOutButtons()
    {
        Area left = iconRow;
        sell.UiRect.Cover(left.CutRight(Kit.ButtonHeight));
        Span<KrUIButton> icons = [store, home, repair];
        foreach (KrUIButton button in icons)
            if (button.Object.ActiveSelf) button.UiRect.Cover(left.CutLeft(Kit.ButtonHeight, RowGap));
        buy.UiRect.Cover(left.CutLeft(BuyWidth));
    }
}
