using Kr.Core;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Pooling;
using Kr.Pooling.DynamicObject;
using Kr.Sound;
using Kr.UI;

namespace Kr.TrafficSystem;

/// <summary>What the player pays for in traffic, if he wants rules: speed, red lights, and what he runs into.</summary>
public static class KrTrafficFines
{
    private const int MessageSeconds = 5, MessageId = 62;

    /// <summary>km/h: whoever is hit while standing, or nearly so, is not to blame.</summary>
    private const float Blameless = 4;

    /// <summary>Metres per second of a blow that leaves a dent.</summary>
    private const float Dent = 0.8f;

    /// <summary>The same for houses, walls and parked cars. Whoever feels his way into a yard may touch them.</summary>
    private const float DamagingBlow = 2.5f;

    /// <summary>Each victim is paid for once, however often it is touched, until it was left alone for so many seconds.</summary>
    private const double AccidentSeconds = 8;

    /// <summary>Seconds after a blow for which whoever stood is pushed along, and isn't to blame for what he is pushed into.</summary>
    private const double PushedSeconds = 2;

    /// <summary>Metres between the pieces of one fence, or the walls of one house: they are one victim.</summary>
    private const float Pieces = 6;

    /// <summary>Metres within which two blows strike one car, though a parked one may have come loose between them.</summary>
    private const float SameCar = 1.5f;

    /// <summary>So many red lights within so many seconds count as a streak.</summary>
    private const int Streak = 3;

    private const double StreakSeconds = 90;

    private static readonly Queue<double> redLights = new();
    private static readonly Queue<Blow> blows = new();
    private static double pushedUntil, toldUntil;

    /// <summary>What the message on the screen tells.</summary>
    private static readonly List<Line> told = [];

    /// <summary>The player's km/h before a blow could change them.</summary>
    private static float speedBefore;

    /// <param name="Text">With a place for the sum. Null where that stands in the words already.</param>
    private readonly record struct Line(KrText? Text, int Sum, string Words = "")
    {
        public override string ToString() => Text?.Translate(MoneyText.Plain(Sum)) ?? Words;
    }

    private readonly record struct Blow(double Time, SceneObject Victim, Vector3 Place, KrText Damage)
    {
        private bool IsCar => Damage is KrText.trafficCollision or KrText.trafficDamageCar;

        public bool HasVictimOf(in Blow other) => Victim == other.Victim
            || (IsCar ? other.IsCar : Damage == other.Damage) && KrUtil.InRadius(Place, other.Place, IsCar ? SameCar : Pieces);
    }

    /// <summary>Nothing of the last company's offences counts for the next.</summary>
    internal static void Reset()
    {
        redLights.Clear();
        blows.Clear();
        pushedUntil = 0;
        toldUntil = 0;
        speedBefore = 0;
    }

    /// <summary>Called at the beginning of each physics step.</summary>
    internal static void NoteSpeed() => speedBefore = KrMachineManager.CurrentMachine ? KrMachineManager.CurrentMachine.AbsCurrentSpeed : 0;

    /// <summary>A camera has pictured the player at a speed.</summary>
    public static void ChargeSpeeding(int charge, string told)
    {
        Book(charge, KrAnalytics.MoneySpentCategory.SpeedTrap, KrUISoundId.SPEED_TRAP);
        Tell(new(null, charge, told));
        KrAchievementManager.SetAchievementValue(KrAchievements.SpeedingFine, charge);
        KrAnalytics.LogTrafficViolationSpeeding(charge);
    }

    internal static void ChargeRedLight()
    {
        int charge = KrBalancingManager.Instance.RedLightCharge;
        Book(charge, KrAnalytics.MoneySpentCategory.RedLightRunning, KrUISoundId.TRAFFIC_VIOLATION);
        Tell(new(KrText.trafficRedLight, charge));
        KrAnalytics.LogTrafficViolationRedLight();
        redLights.Enqueue(Clock.Now);
        while (redLights.Peek() < Clock.Now - StreakSeconds) redLights.Dequeue();
        if (redLights.Count < Streak) return;
        redLights.Clear();
        KrAchievementManager.IncreaseAchievement(KrAchievements.RedLightStreak, 1);
    }

    /// <summary>A car was hit by a machine, if by any.</summary>
    internal static void OnCollision(KrMachine? machine, SceneObject car, float blow)
    {
        if (blow >= Dent) ChargeAccident(machine, speedBefore, car, car.Transform.Position, KrText.trafficCollision);
    }

    /// <summary>
    /// A machine has run into something that stands there. What the company has is its own, and on a building site all is there to be
    /// worked with.
    /// </summary>
    /// <param name="speed">The machine's km/h before the blow.</param>
    internal static void OnDamage(KrMachine machine, float speed, Collider hit, Vector3 place, float blow)
    {
        if (blow < DamagingBlow || hit is not BoxCollider || hit.GetInParents<KrMachine>() || hit.GetInParents<KrCargoObject>()) return;
        KrConstructionSiteManager sites = KrConstructionSiteManager.Instance;
        if (sites && sites.PointOnConstructionSite(place, out _, includeLockedSites: true)) return;
        ChargeAccident(machine, speed, hit.Object, place, DamageOf(hit));
    }

    private static KrText DamageOf(Collider hit)
    {
        if (hit.Object.Layer == (int)KrLayer.NPC_Systems)
            return hit.GetInParents<TrafficSystemVehicle>() ? KrText.trafficCollision : KrText.trafficDamageCar;
        if (hit.Get<KrDynamicObjectScript>() is { } loose) return loose.damage;
        return KrPoolManager.Instance && KrPoolManager.Instance.ColliderPool is { } pool ? pool.DamageOf(hit.Object) : KrText.trafficDamage;
    }

    private static void ChargeAccident(KrMachine? machine, float speed, SceneObject victim, Vector3 place, KrText damage)
    {
        if (!machine || !machine.IsActive || !KrGameSettings.TrafficViolations || !IsNewVictim(victim, place, damage)) return;
        if (speed < Blameless) pushedUntil = Clock.Now + PushedSeconds;
        if (Clock.Now < pushedUntil) return;
        int charge = KrBalancingManager.Instance.TrafficCollision;
        Book(charge, KrAnalytics.MoneySpentCategory.Accident, KrUISoundId.TRAFFIC_VIOLATION);
        Tell(new(damage, charge));
        KrAnalytics.LogTrafficViolationCollision();
    }

    /// <summary>Notes the blow, also that of a blameless driver.</summary>
    private static bool IsNewVictim(SceneObject victim, Vector3 place, KrText damage)
    {
        while (blows.Count > 0 && blows.Peek().Time < Clock.Now - AccidentSeconds) blows.Dequeue();
        var now = new Blow(Clock.Now, victim, place, damage);
        bool isNew = true;
        foreach (Blow before in blows) isNew &= !now.HasVictimOf(before);
        blows.Enqueue(now);
        return isNew;
    }

    private static void Book(int charge, KrAnalytics.MoneySpentCategory reason, KrUISoundId sound)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.Spend(TransactionItem.Penalties, charge, reason);
        profile.Data.PlayerStats.trafficCharges += charge;
        KrAchievementManager.IncreaseAchievement(KrAchievements.SpeedingFineTotal, charge);
        KrSoundManager.PlayUISound(sound);
    }

    /// <summary>
    /// Whoever runs a red light into a car reads of both fines at once, and whoever runs into several things, of their sum.
    /// </summary>
    private static void Tell(Line line)
    {
        if (Clock.UnscaledNow >= toldUntil) told.Clear();
        toldUntil = Clock.UnscaledNow + MessageSeconds;
        int same = line.Text is null ? -1 : told.FindIndex(before => before.Text == line.Text);
        if (same < 0) told.Add(line);
        else told[same] = line with { Sum = told[same].Sum + line.Sum };
        KrUIWindowController.ShowMessageWindow(string.Join('\n', told), MessageSeconds, MessageId);
    }
}
