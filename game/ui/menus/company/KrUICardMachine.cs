using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachineExistence;

namespace Kr.UI;

/// <summary>A machine of the fleet or of the trader: what it looks like, what it can do, how it is, and what can be done with it.</summary>
public sealed class KrUICardMachine : KrUICard<KrMachine.MachineData>
{
    private MachineSheet sheet = null!;
    private KrUIButton main = null!, store = null!, sell = null!;
    private ControlLook mainLook = null!;

    /// <summary>Raised when the player chooses, stores or sells the machine.</summary>
    public Action<KrMachine.MachineData>? Chosen, Storing, Selling;

    public static KrUICardMachine Build(SceneObject parent, float height)
    {
        SceneObject made = parent.AddChild("Machine");
        made.UiRect.Pin(new(0, 1), new(0.5f), Vector2.Zero, new(KrUICardsScreen<KrMachine.MachineData>.CardWidth, height));
        Image plate = made.Add<Image>();
        plate.Color = Palette.Ground;
        plate.Corner = Kit.Corner;
        KrUICardMachine card = made.Add<KrUICardMachine>();
        Kit kit = Kit.In(made);
        card.Button = kit.Pressable<KrUIButton>(plate, () => card.Chosen?.Invoke(card.Item!));
        card.Button.onLongPress += () => card.Storing?.Invoke(card.Item!);
        card.Fill(kit, kit.Area);
        return card;
    }

    private void Fill(Kit kit, Area card)
    {
        BuildButtons(kit, card.CutBottom(Kit.ButtonHeight + 24).Inset(28, 0) with { Height = Kit.ButtonHeight });
        sheet = new MachineSheet(kit, ref card);
    }

    private void BuildButtons(Kit kit, Area row)
    {
        sell = kit.IconButton<KrUIButton>(row.CutRight(Kit.ButtonHeight, 12), "x50_Icons_Money", () => Selling?.Invoke(Item!));
        store = kit.IconButton<KrUIButton>(row.CutRight(Kit.ButtonHeight, 12), "x50_Icons_VehicleHallStore", () => Storing?.Invoke(Item!));
        main = kit.Button<KrUIButton>(row, "", () => Chosen?.Invoke(Item!), icon: "x50_Icons_Drive");
        main.Object.Name = "Main";
        store.Object.Name = "Store";
        sell.Object.Name = "Sell";
        mainLook = main.Get<ControlLook>()!;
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
        bool isOwn = machine.IsOwnedByPlayer;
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
