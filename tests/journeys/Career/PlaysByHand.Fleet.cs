using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

// Machines: how they come to the work.
public sealed partial class PlaysByHand
{
    private static KrMachineManager Fleet => KrMachineManager.Instance;

    private static KrMachine Machine => KrMachineManager.CurrentMachine!;

    /// <summary>The company has bought everything by and by, and keeps it in its hall.</summary>
    private static void OwnAll() => Fleet.BuyAllMachinesDebug(KrEVOStage.None);

    /// <summary>
    /// Takes the seat of a machine. One that is still in the hall is brought to the street before the site.
    /// </summary>
    private KrMachine Take(KrMachine.MachineID id)
    {
        Park();
        if (!Fleet.GetMachine(id))
        {
            StoreOthers();
            Bring(id, Mission!.location is { } site ? site.uid : KrLocationManager.Instance.LastHomebase);
        }
        KrMachine machine = Enter(id);
        StoreOthers();
        return machine;
    }

    /// <summary>Takes it out of the hall, and has it brought to where it is needed.</summary>
    /// <param name="place">A location to which it is brought.</param>
    private void Bring(KrMachine.MachineID id, string place)
    {
        Fetch(id);
        Until(() => Fleet.GetMachine(id), $"{id} is there", 10);
        Pass(1);
        if (place == KrLocationManager.Instance.LastHomebase) return;
        Enter(id);
        BringTo(KrLocationManager.Instance.GetLocation(place)!);
    }

    /// <summary>What isn't needed goes back to the hall, and is in nobody's way.</summary>
    private void StoreOthers()
    {
        foreach (KrMachine.MachineData other in Fleet.ActiveMachineData.ToArray())
            if (IsInTheWay(other) && other != KrMachineManager.CurrentMachineData
                && !together.Contains(other.machineID) && !IsToRide(other) && !IsOnPad(other))
                Store(other.machineID);
    }

    /// <summary>Rented machines go back to their dealer.</summary>
    private static bool IsInTheWay(KrMachine.MachineData machine) =>
        machine.machineExistence is KrMachineExistence.Purchased or KrMachineExistence.Rented;

    /// <summary>The mission wants it carried elsewhere.</summary>
    private static bool IsToRide(KrMachine.MachineData machine) => Mission && Mission.ActiveSubmission
        && Mission.ActiveSubmission.AllVisibleImportantConditions.OfType<KrConditionTransportObject>()
            .Any(task => task.machineToLoad.machineID == machine.machineID);

    /// <summary>It is a tower crane on the mission's pad.</summary>
    private static bool IsOnPad(KrMachine.MachineData machine) =>
        Mission && Mission.hasCraneArea && machine == Mission.craneArea.CurrentMachine;

    /// <summary>Gets in by the list of machines.</summary>
    private KrMachine Enter(KrMachine.MachineID id)
    {
        const int MostTries = 6;
        KrMachine machine = Fleet.GetMachine(id)!;
        for (int i = 0; i < MostTries && Machine != machine; i++)
        {
            OpenList(KeyCode.N, "the machines are listed");
            ChooseRow(machine.data);
            for (int frame = 0; frame < 240 && Machine != machine && !KrAdministration.GameLoading; frame++) Step();
            Until(static () => !KrAdministration.GameLoading, "the way to the machine is loaded", LoadingTime);
        }
        Until(() => Machine == machine && (machine.IsStarted || machine.IsInTransportMode) && !KrAdministration.GameLoading,
            $"the player sits in {id}", 60);
        Pass(0.5f);
        return machine;
    }

    private void ChooseRow(KrMachine.MachineData machine) => ChooseRow(row => row.labelName.Content.Contains(machine.GetTechnicalName())
        && row.labelType.Content.Contains(machine.KindName), machine.GetTechnicalName());

    /// <summary>Goes down a list by keys and takes a row.</summary>
    private void ChooseRow(Func<KrUIQuickSelectionItem, bool> isMeant, string name)
    {
        KrUIQuickSelectionItem[] rows = [.. Scenes.FindAll<KrUIQuickSelectionItem>().Where(static row => row.Object.ActiveInHierarchy)];
        KrUIQuickSelectionItem? row = Array.Find(rows, row => isMeant(row));
        Check(row, $"{name} is in the list, not only {string.Join(", ", rows.Select(static row => row.labelName.Content))}");
        for (int i = 0; i < 2 * rows.Length + 4 && EventSystem.Current!.Selected != row!.button.Object; i++)
            Tap(i < rows.Length + 2 ? KeyCode.DownArrow : KeyCode.UpArrow);
        if (KrUIManager.ActiveWindow) DismissWindows(1); // a task has just begun, and tells what it wants
        if (EventSystem.Current!.Selected != row!.button.Object) Focus(row.button);
        Tap(KeyCode.Return);
        Pass(0.3f);
    }

    /// <summary>Has the machine brought to a location, by the list of places. A long rig waits where there is room for it.</summary>
    private void BringTo(KrLocation place)
    {
        const float Near = 230;
        if (!place.Discovered && KrLocationManager.Instance.staticLocations.ContainsKey(place.uid)) Find(place);
        OpenList(KeyCode.O, "the places are listed");
        string name = Capitals.Of(KrTextManager.GetTranslation(place.type));
        ChooseRegion(place.evoStage);
        ChooseRow(row => row.labelName.Content.StartsWith(name), name);
        Until(() => !KrAdministration.GameLoading && KrUtil.Distance2d(Machine.GetPosition(), place.center) < Near, $"{name} is reached",
            LoadingTime);
        Pass(1.5f);
    }

    /// <summary>The list begins with the places of the region in which the player is.</summary>
    private void ChooseRegion(KrEVOStage stage)
    {
        KrUIToggle tab = Scenes.FindAll<KrUIToggle>().First(tab => tab.Object.ActiveInHierarchy && tab.Object.Name == stage.ToString());
        if (tab.IsOn) return;
        Click(Middle(tab));
        Pass(0.4f);
    }

    private void BringTo(string location) => BringTo(KrLocationManager.Instance.GetLocation(location)!);

    /// <summary>Somebody may begin to talk just when the key is pressed, and is heard out first.</summary>
    private void OpenList(KeyCode key, string what)
    {
        const int MostTries = 4, Frames = 240;
        for (int i = 0; i < MostTries && !IsListOpen(); i++)
        {
            Park();
            Tap(key);
            for (int frame = 0; frame < Frames && !IsListOpen() && !KrUIManager.ActiveWindow; frame++) Step();
        }
        Check(IsListOpen(), what);
        Pass(0.4f);

        static bool IsListOpen() => KrUIWindowController.IsQuickSelectionActive();
    }

    /// <summary>Stands still, and reads what is said.</summary>
    private void Park()
    {
        for (int i = 0; i < 300 && Machine.AbsCurrentSpeed > 0.3f; i++) Step();
        Listen();
    }

    /// <summary>A machine may still stand where it was needed last, or behind the fence of a dealer next to the site.</summary>
    private void BringNear()
    {
        const float Far = 100;
        if (Mission!.location is not { } site) return;
        bool isAtDealer = KrLocationManager.Instance.FindKnown(KrLocationType.VehicleTrader)?.Contains(Machine.data) == true;
        if (isAtDealer || KrUtil.Distance2d(Machine.GetPosition(), site.center) > Far) BringTo(site);
    }

    /// <summary>Goes onto the site, to a place that is so far to the right and away from the street.</summary>
    private void GoOnto(float right, float ahead)
    {
        const float HalfOfTheGate = 8, Inside = 4;
        BringNear();
        if (Machine.currentMachineState != KrMachineState.Drive) SwitchTo(KrMachineState.Drive);
        if (Machine.driveType == KrMachineDriveType.Track)
        {
            var crawler = new CrawlerDriver(Machine, Step);
            Vector3 from = Mission!.Transform.ToLocalPoint(Machine.GetPosition());
            if (!IsOnRoad && from.Z < -Deep)
            {
                float gate = Math.Clamp(right, -HalfOfTheGate, HalfOfTheGate);
                crawler.GoTo(OnSite(gate, from.Z));
                if (gate != right) crawler.GoTo(OnSite(gate, Inside - Deep));
            }
            bool isThere = crawler.GoTo(OnSite(right, ahead), 150);
            Vector3 at = Mission.Transform.ToLocalPoint(Machine.GetPosition());
            Check(isThere, $"the machine goes from {from:0.0} to {right:0.0}, {ahead:0.0} on the site, not to {at:0.0}");
            return;
        }
        if (IsOnRoad) GoAlong(right, ahead);
        else Check(TurnIn(right, 0).Go(OnSite(right, ahead), Inwards, speed: 7, seconds: 60), "the machine stands on the site");
    }

    /// <summary>Goes along the street until a part of the site lies beside the machine, and turns there.</summary>
    /// <param name="turn">Degrees; 0 to look into the site.</param>
    private YardDriver TurnIn(float right, float turn)
    {
        const float Near = 3;
        Vector3 from = Mission!.Transform.ToLocalPoint(Machine.GetPosition());
        if (MathF.Abs(from.X - right) > Near) GoAlong(right, from.Z);
        var driver = new YardDriver(Machine, Step);
        driver.TurnTo(Inwards + turn);
        return driver;
    }
}
