using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachineExistence;

namespace Kr.UI;

/// <summary>A machine of the fleet or of the trader: what it looks like, what it can do, how it is, and what can be done with it.</summary>
public sealed class KrUICardMachine : KrUICard<KrMachine.MachineData>
{
    private MachineSheet sheet = null!;
    private KrUIButton main = null!, store = null!, home = null!, sell = null!;
    private HudName storeName = null!;
    private Area buttonRow;

    /// <summary>Raised when the player chooses, stores or gives back, sends home or sells the machine.</summary>
    public Action<KrMachine.MachineData>? Chosen, Storing, SendingHome, Selling;

    public static KrUICardMachine Build(SceneObject parent, float height)
    {
        SceneObject made = parent.AddChild("Machine");
        made.UiRect.Pin(new(0, 1), new(0.5f), Vector2.Zero, new(KrUICardsScreen<KrMachine.MachineData>.CardWidth, height));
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
        BuildButtons(kit, card.CutBottom(Kit.ButtonHeight + 24).Inset(28, 0) with { Height = Kit.ButtonHeight });
        sheet = new MachineSheet(kit, ref card);
    }

    /// <summary>The large button takes what the others leave.</summary>
    private void BuildButtons(Kit kit, Area row)
    {
        buttonRow = row;
        store = AddIcon(kit, row, "x50_Icons_VehicleHallStore", "Store", () => Storing?.Invoke(Item!));
        home = AddIcon(kit, row, "x50_Icons_ResetToHomebase", "Home", () => SendingHome?.Invoke(Item!));
        sell = AddIcon(kit, row, "x50_Icons_Money", "Sell", () => Selling?.Invoke(Item!));
        storeName = HudName.Put(store, 1, above: true, new(KrText.fleet_store));
        HudName.Put(home, 1, above: true, new(KrText.fleet_home));
        HudName.Put(sell, 1, above: true, new(KrText.fleet_sell));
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
        sheet.Show(machine);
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
        LayOutButtons();
    }

    private void LayOutButtons()
    {
        Area left = buttonRow;
        Span<KrUIButton> icons = [sell, home, store];
        foreach (KrUIButton button in icons)
            if (button.Object.ActiveSelf) button.UiRect.Cover(left.CutRight(Kit.ButtonHeight, 10));
        main.UiRect.Cover(left);
    }
}
