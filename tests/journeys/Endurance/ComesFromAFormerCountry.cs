using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Journeys;

/// <summary>
/// A company of an early version of the game, whose country had its roads, rivers and yards elsewhere. Its machines stand at their homebase
/// and not where a river flows today, its cargo is in the warehouse, and it has the money that it had.
/// </summary>
public sealed class ComesFromAFormerCountry : Journey
{
    private const int Money = 123_456, FormerSubVersion = 8, SubVersionInHeader = 12;

    private const string Cargo = "Pallet_Bricks_01";

    public override bool IsLong => true;

    protected override bool IsSeen => false;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        FoundCompany(level: 3, FirstFour);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        KrProfileManager.ActiveProfile.AdjustPlayerMoney(Money - KrProfileManager.ActiveProfile.PlayerMoney);
        Vector3 afield = KrMachineManager.CurrentMachine!.GetPosition() + new Vector3(60, 0, 0);
        KrCargoManager.Instance.InstantiateCargoObject(Cargo, afield, Quaternion.Identity);
        KrMachineManager.CurrentMachine.SetObject(new KrPoint(afield + new Vector3(20, 2, 0), Quaternion.Identity),
            SetObjectParams.Clear, ResetObjectType.SetPosition);
        Pass(2);
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        Until(static () => !KrAdministration.GameStarted, "the game is left");
        AwaitCompanies();
        MakeOlder(KrProfileManager.GetActiveProfileDataPath(KrProfileSlot.Slot01));

        TakeTheSeat();

        Check(KrProfileManager.ActiveProfile.PlayerMoney == Money, "the company has its money");
        Check(KrCargoManager.Instance.GetOwnedCargoAmountByID(Cargo, storedOnly: true) == 1, "the bricks are in the warehouse");
        KrLocation home = KrLocationManager.Instance.GetLocation(KrLocationManager.GetHomebaseID(KrEVOStage.EVO1))!;
        foreach (KrMachine.MachineData machine in KrMachineManager.Instance.ActiveMachineDataCopy)
        {
            float distance = KrUtil.Distance2d(machine.machineInstance!.GetPosition(), home.center);
            Check(distance < 100, $"{machine.machineID} is at home, not {distance:0} m away");
        }
    }

    private static void MakeOlder(string profile)
    {
        using FileStream file = File.Open(profile, FileMode.Open);
        file.Position = SubVersionInHeader;
        file.WriteByte(FormerSubVersion);
    }
}
