using Kr.Localization;

namespace Kr.Content.Missions;

/// <summary>Brings the hose of a pump out or in: names the arm that can still do that, and the key that moves it the right way.</summary>
internal static class HoseCoach
{
    /// <summary>Shares of an arm's way: it is at its upper end, and so low that the pump soon refuses to work.</summary>
    private const float UPPER_END = 0.98f, LOWEST = 0.4f;

    /// <summary>Metres that stay between the hose and the boards.</summary>
    private const float CLEAR = 0.3f;

    /// <summary>The keys that raise and lower each arm, from the turret on.</summary>
    private static readonly (string Raise, string Lower)[] levers =
        [("RightUp", "RightDown"), ("LeftUp", "LeftDown"), ("RightRight", "RightLeft"), ("LeverUp", "LeverDown")];

    /// <summary>Names the next arm for a boom that points over the boards, and only has the wrong length.</summary>
    public static Word? Reach(Bounds? boards, KrText text)
    {
        if (Choose(boards) is not var (arm, isRaised)) return null;
        (string raise, string lower) = levers[arm];
        Word move = Word.Named(text, isRaised ? raise : lower);
        return move with { Detail = $"{arm + 1}: {move.Detail}" };
    }

    /// <summary>The hose would swing against the wall below the boards, and the first arm can still raise it.</summary>
    public static bool HangsTooLow(Bounds? goal)
    {
        KrMachine pump = KrMachineManager.CurrentMachine!;
        return goal is { } boards && pump.concretePouringComponents[0].Transform.Position.Y < boards.Center.Y
            && pump.transformChains[0].transformChain[1].Object.Get<KrMovementComponent>()!.state < UPPER_END;
    }

    /// <summary>Metres that the hose has to come out, or in when below 0.</summary>
    public static float MissingTo(Bounds boards)
    {
        Vector3 turret = PumpStand.Turret!.Position;
        Vector3 tip = KrMachineManager.CurrentMachine!.concretePouringComponents[0].raycastTransform!.Position;
        return KrUtil.Distance2d(turret, boards.Center) - KrUtil.Distance2d(turret, tip);
    }

    /// <summary>The arm that moves the hose the most nearly level towards the boards, and not down onto them or the wall below.</summary>
    private static (int Arm, bool IsRaised)? Choose(Bounds? goal)
    {
        if (goal is not { } boards) return null;
        KrMachine pump = KrMachineManager.CurrentMachine!;
        KrConcretePouringComponent outlet = pump.concretePouringComponents[0];
        Vector3 tip = outlet.raycastTransform!.Position;
        float missing = MissingTo(boards);
        float room = outlet.Transform.Position.Y - boards.Center.Y - CLEAR;
        (int Arm, bool IsRaised)? best = null;
        float most = float.MinValue;
        Transform[] joints = pump.transformChains[0].transformChain;
        for (int i = 1; i < joints.Length; i++)
        {
            Vector3 arm = tip - joints[i].Position;
            bool isRaised = arm.Y < 0 == missing > 0; // what hangs below its joint swings out as it rises
            float state = joints[i].Object.Get<KrMovementComponent>()!.state, level = MathF.Abs(arm.Y) / arm.Length();
            if (isRaised ? state > UPPER_END : state < LOWEST) continue;
            float down = isRaised ? 0 : MathF.Abs(missing) * MathF.Sqrt(1 - level * level) / MathF.Max(level, 0.01f);
            float worth = down > room ? level - 1 : level;
            if (worth <= most) continue;
            most = worth;
            best = (i - 1, isRaised);
        }
        return best;
    }
}
