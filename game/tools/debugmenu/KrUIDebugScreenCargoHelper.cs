using Kr.Persistence;

namespace Kr.UI;

/// <summary>
/// The cargo of the seller where the machine stands, elsewhere all cargo, to be put down at a place picked in the world or at the first
/// merchant's.
/// </summary>
public sealed class KrUIDebugScreenCargoHelper : KrUIDebugScreen
{
    private const float RowHeight = 60;

    public KrUIScrollRect scrollView = null!;
    public KrUIButton buttonSetSpawnPoint = null!;

    /// <summary>Says what to do while a place is picked; there is none otherwise.</summary>
    private SceneObject? note;

    public override void InitScreen()
    {
        Area place = PagePlace, top = place.CutTop(RowHeight, 12);
        Kit kit = Kit.On(Object);
        buttonSetSpawnPoint = kit.Button<KrUIButton>(top.CutLeft(480), "Pick a place in the world");
        buttonSetSpawnPoint.onClick += PickPlace;
        scrollView = kit.List<KrUIScrollRect>(place);
    }

    /// <summary>The menu is out of sight until a place has been clicked; the game stays paused.</summary>
    private void PickPlace()
    {
        note = KrUIRootElement.NewCanvas("Pick a place", KrUILayer.Debug);
        NoticePlate plate = NoticePlate.Build(note, new(0.5f, 1), up: -20, Palette.Blue);
        plate.Fill("Click with the mouse where the cargo is to lie. Escape or B: back");
        menu.Object.SetActive(false);
        KrCargoManager.Instance.cargoHelperDone = () => StopPicking();
        KrCargoManager.Instance.EnableCargoHelper();
    }

    /// <summary>Brings the menu back. False when no place was to be picked.</summary>
    private bool StopPicking()
    {
        if (!note) return false;
        note!.Destroy();
        note = null;
        KrCargoManager.Instance.DisableCargoHelper();
        menu.Object.SetActive(true);
        buttonSetSpawnPoint.Select();
        return true;
    }

    public override bool HandleControllerBackButton() => StopPicking();

    public override bool HandleAndroidBackButton() => StopPicking();

    /// <summary>A mission that begins or ends closes the menu, too.</summary>
    public override void CloseScreen()
    {
        StopPicking();
        base.CloseScreen();
    }

    public override void FillScreen()
    {
        if (!KrCargoManager.Instance || !KrLocationManager.Instance) return;
        KrEVOStage stage = KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage;
        KrCargoObject.CargoData[] all = KrCargoManager.Instance.CargoData;
        KrLocationType place = KrLocationManager.Instance.CurrentLocation is { } here ? here.type : KrLocationType.Undefined;
        bool isSeller = place != KrLocationType.Undefined && all.Any(cargo => cargo.locationType == place);
        foreach (KrCargoObject.CargoData cargo in all)
        {
            if (isSeller && place != cargo.locationType || stage < cargo.minStage) continue;
            Kit row = Kit.Row(scrollView, RowHeight, cargo.id);
            scrollView.AddElement(row.Parent.UiRect, setParent: false);
            row.Parent.Add<KrUIDebugCargoHelperItem>().Init(row, cargo);
        }
        if (!KrUIManager.ActiveWindow) buttonSetSpawnPoint.Select();
    }

    public override void ClearScreen() => scrollView.ClearContent(destroyElements: true);
}

/// <summary>One kind of cargo with the two ways to call it up.</summary>
public sealed class KrUIDebugCargoHelperItem : KrBehaviour
{
    private const string Merchant = "BuildingMerchantEVO1";

    public KrUIText textCargoName = null!, textCargoPrice = null!;
    public string cargoID = "";
    public KrUIButton buttonSpawnCargoAtPosition = null!, buttonSpawnCargoJumpPoint = null!;

    public void Init(Kit row, KrCargoObject.CargoData cargo)
    {
        cargoID = cargo.id;
        Area place = row.Area;
        buttonSpawnCargoJumpPoint = row.Button<KrUIButton>(place.CutRight(280, 12), "Merchant EVOI");
        buttonSpawnCargoAtPosition = row.Button<KrUIButton>(place.CutRight(280, 12), "At Position");
        textCargoPrice = row.Label<KrUIText>(place.CutRight(180, 12), $"{cargo.Price} ¢", Lettering.Small, Palette.SoftText);
        textCargoName = row.Label<KrUIText>(place, cargoID, Lettering.Body, Palette.Text);
        buttonSpawnCargoAtPosition.onClick += () => Spawn(KrCargoManager.Instance.cargoHelperInitPos, Quaternion.Identity);
        buttonSpawnCargoJumpPoint.onClick += () =>
        {
            KrLocation.CargoSpawnPoint point = KrLocationManager.Instance.GetSpawnPoint(cargoID, Merchant);
            Spawn(point.position, point.rotation);
        };
    }

    private void Spawn(Vector3 position, Quaternion rotation) =>
        KrCargoManager.Instance.InstantiateCargoObject(cargoID, position, rotation, "", "", "", 0);
}
