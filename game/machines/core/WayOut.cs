using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>A machine that lies on its side, doesn't come out of a pit or pushes against a fence tells its driver what helps.</summary>
internal sealed class WayOut(KrMachine machine)
{
    /// <summary>Positive: what helps now takes the place of what helped before.</summary>
    private const int MessageID = 81;

    /// <summary>Seconds that it has to lie there, and until it says so again.</summary>
    private const float Patience = 1.5f, Reminder = 10;

    /// <summary>Km/h at which it has got away.</summary>
    private const float Drives = 3;

    /// <summary>Seconds for which a player who follows the advice isn't asked whether he means it.</summary>
    private const float AdviceHolds = 15;

    /// <summary>Seconds for which the advice holds once the driver has let go.</summary>
    private const float LetsGo = 0.5f;

    /// <summary>Seconds in which a machine gets away that is held on one way only.</summary>
    private const float GetsAway = 3;

    private double lastUpright, lastHelpless = double.NegativeInfinity, tellsAgainAt;
    private Advice? advice;

    /// <param name="ForFallen">The machine lay on its side, and wasn't just held.</param>
    /// <param name="ForGoingBack">It was going back when it got the advice.</param>
    /// <param name="ForShutIn">It was held both ways.</param>
    private sealed record Advice(KrUIMessageWindow.KrUIMessageWindowData Message, bool ForFallen, bool ForGoingBack, bool ForShutIn)
    {
        /// <summary>When the machine was last held on the way for which the advice is.</summary>
        public double LastHeld { get; set; } = Clock.Now;
    }

    /// <summary>The driver has been told lately, and may be about to do it.</summary>
    public bool IsFresh => Clock.Now < lastHelpless + AdviceHolds;

    /// <summary>He can read it now.</summary>
    public bool IsTold => advice is not null && KrUIWindowController.Has(advice.Message);

    /// <summary>Called in each frame.</summary>
    public void TellWhatHelps()
    {
        if (!machine.HasFallenOver) lastUpright = Clock.Now;
        bool lies = Clock.Now > lastUpright + Patience;
        if (!lies && !machine.IsStuck || KrMachineManager.CurrentMachine != machine)
        {
            if (advice is not null && (advice.ForFallen ? !machine.HasFallenOver : machine.AbsCurrentSpeed > Drives)) TakeBack();
            return;
        }
        lastHelpless = Clock.Now;
        if (advice is not null && advice.ForGoingBack == machine.IsInReverse) advice.LastHeld = Clock.Now;
        bool isShutIn = !lies && advice is { ForFallen: false } && (advice.ForShutIn || Clock.Now > advice.LastHeld + GetsAway);
        bool isTold = advice is not null && (Clock.Now < tellsAgainAt || IsTold);
        if (isTold && advice!.ForFallen == lies && advice.ForShutIn == isShutIn) return;
        string help = FindHelp(lies, isShutIn);
        bool isSame = isTold && advice!.Message.messageText == help; // in a pit the same helps both ways
        advice = new(isSame ? advice!.Message : Tell(help), lies, machine.IsInReverse, isShutIn);
    }

    public void TakeBack()
    {
        if (advice is null) return;
        KrUIWindowController.TakeBack(advice.Message);
        if (KrUIManager.Instance) KrUIManager.HideWorldIndicator(0);
        advice = null;
        tellsAgainAt = 0;
    }

    private KrUIMessageWindow.KrUIMessageWindowData Tell(string help)
    {
        tellsAgainAt = Clock.Now + Reminder;
        var message = new KrUIMessageWindow.KrUIMessageWindowData(help, 5, MessageID)
        {
            isStillSo = () => Clock.Now < lastHelpless + LetsGo,
        };
        KrUIWindowController.ShowMessageWindow(message);
        return message;
    }

    /// <param name="isShutIn">It was held on the way ahead, and now on the way back, too.</param>
    private string FindHelp(bool hasFallen, bool isShutIn)
    {
        if (!hasFallen && !isShutIn)
        {
            KrVehicleBase controller = machine.machineController!;
            if (controller.MissesRamps) return KrText.hud_MissesRamps.Translate();
            if (controller.IsBarred)
            {
                MarkObstacle(controller.PlaceOfObstacle);
                return TellObstacle(controller.Obstacle);
            }
            if (HasBladeInGround) return KrText.hud_BladeHolds.Translate();
            if (Array.Exists(machine.diggingComponents, static shovel => shovel.HoldsLoader)) return KrText.Loader_room.Translate();
        }
        string key = KrInputManager.IsControllerActive ? "X" : Keyboard.NameOf(KrInputManager.KeyMachineMenu);
        return (hasFallen ? KrText.hud_FallenOver : KrText.hud_Stuck).Translate(key, KrText.resetMachine.Translate());
    }

    private string TellObstacle(Collider? obstacle)
    {
        string away = KrUIText.ReplaceIconTag(machine.IsInReverse ? "{KEY.Accelerate}" : "{KEY.Brake}");
        return NameOf(obstacle) is { } name
            ? KrText.hud_ThingInTheWay.Translate(name, away) : KrText.hud_InTheWay.Translate(away);
    }

    /// <summary>A thin post is easily overlooked. The sign goes by itself when the player leaves the machine where it is.</summary>
    private static void MarkObstacle(Vector3 place)
    {
        if (KrUIManager.Instance) KrUIManager.ShowWorldIndicator(place, autoClose: true, KrUIWorldIndicator.IndicatorType.Warning);
    }

    /// <summary>Walls, fences and trees have none.</summary>
    private static string? NameOf(Collider? thing)
    {
        if (!thing) return null;
        if (thing.GetInParents<KrCargoObject>() is var cargo && cargo) return cargo.MenuName;
        return thing.GetInParents<KrMachine>() is var other && other ? other.data.GetTechnicalName() : null;
    }

    private bool HasBladeInGround =>
        Array.Exists(machine.machineComponents, static part => part is KrFlattenComponent { holdsLevel: true, CanMove: true, Height: < 0 });
}
