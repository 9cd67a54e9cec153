using System.Collections;
using Kr.Persistence;
using Kr.Sound;
using static Kr.UI.KrUIHelper;

namespace Kr.UI;

/// <summary>The company's money. A change is shown beside it for a moment; then the sum runs up or down to its new value.</summary>
public sealed class KrUIPlayerInfo : KrBehaviour
{
    private static readonly List<KrUIPlayerInfo> shown = [];

    /// <summary>Seconds after which every display has come to the true sum, whichever pages were opened meanwhile.</summary>
    private const double LongestCount = 1.5;

    // What a display had not yet counted when it was hidden; the next one goes on with it.
    private static int globalRemainingDifference;

    /// <summary>The moment from which the latest change is counted. A page opened later doesn't make the player wait anew.</summary>
    private static double countsFrom;

    public KrUIText labelMoney = null!;
    public KrUIButton? buttonOpenBank;

    /// <summary>Seconds before the sum begins to run.</summary>
    public float initialDelay = 2;

    private int currentPlayerMoney, targetPlayerMoney, difference, dynamicStepSize = 25;
    private bool transitionActive;

    private static int PlayerMoney => KrProfileManager.ActiveProfile.PlayerMoney;

    protected override void OnCreate()
    {
        base.OnCreate();
        Init();
    }

    public override void Init() { if (buttonOpenBank) buttonOpenBank.onClick += KrUIManager.OpenBank; }

    protected override void OnEnable()
    {
        shown.Add(this);
        SetPlayerMoney();
        KrUIManager.OnUpdatePlayerMoney += AdjustPlayerMoney;
        if (Clock.UnscaledNow >= countsFrom + LongestCount) globalRemainingDifference = 0;
        if (globalRemainingDifference != 0) Count(globalRemainingDifference);
    }

    protected override void OnDisable()
    {
        shown.Remove(this);
        StopTransition(updateValues: false);
        KrUIManager.OnUpdatePlayerMoney -= AdjustPlayerMoney;
    }

    /// <summary>The game is left: nothing is counted any more.</summary>
    public static void StopAll()
    {
        foreach (KrUIPlayerInfo display in shown) display.StopTransition(updateValues: false);
        globalRemainingDifference = 0;
    }

    public void SetPlayerMoney()
    {
        if (!KrAdministration.GameStarted) return;
        currentPlayerMoney = targetPlayerMoney = PlayerMoney;
        difference = 0;
        labelMoney.Content = Sum(currentPlayerMoney);
    }

    /// <summary>The profile's money has changed by this much.</summary>
    public void AdjustPlayerMoney(int value, bool instant)
    {
        if (value == 0) return;
        countsFrom = Clock.UnscaledNow + initialDelay;
        StopTransition(updateValues: false);
        if (instant || !IsActiveAndEnabled)
        {
            SetPlayerMoney();
            return;
        }
        Count(value);
    }

    private void Count(int value)
    {
        targetPlayerMoney = PlayerMoney;
        difference += value;
        if (targetPlayerMoney != 0) currentPlayerMoney = targetPlayerMoney - difference;
        dynamicStepSize = StepFor(difference, Clock.UnscaledDelta);
        globalRemainingDifference = difference;
        StartRoutine(StartTransition());
    }

    /// <summary>Counting takes about a second, and at least five frames.</summary>
    internal static int StepFor(int difference, float frameTime)
    {
        float whole = MathF.Abs(difference);
        int step = (int)MathF.Ceiling(MathF.Max(1, frameTime * whole)), fifth = (int)(whole * 0.2f);
        return fifth < step ? fifth + 1 : step;
    }

    private IEnumerator StartTransition()
    {
        SetMoneyWDifference();
        yield return Wait.RealSeconds((float)Math.Max(0, countsFrom - Clock.UnscaledNow));
        if (difference < 0) KrSoundManager.PlayUISound(KrUISoundId.CASH_OUT);
        transitionActive = true;
        RegisterForUpdate(KrUIManager.Instance);
    }

    public override void OnUpdate()
    {
        if (KrAdministration.GameLoading) return;
        bool isLate = Clock.UnscaledNow >= countsFrom + LongestCount;
        if (!isLate && currentPlayerMoney != targetPlayerMoney && currentPlayerMoney >= 0 && Math.Abs(difference) >= dynamicStepSize)
        {
            int step = Math.Sign(difference) * dynamicStepSize;
            currentPlayerMoney += step;
            globalRemainingDifference = difference -= step;
            SetMoneyWDifference();
            return;
        }
        StopTransition(updateValues: true);
        globalRemainingDifference = 0;
    }

    public void StopTransition(bool updateValues)
    {
        StopAllRoutines();
        if (transitionActive) UnregisterFromUpdate();
        transitionActive = false;
        if (updateValues) SetPlayerMoney();
    }

    private void SetMoneyWDifference()
    {
        if (difference == 0) labelMoney.Content = Sum(currentPlayerMoney);
        else
        {
            string change = GetColoredString(Sum(Math.Abs(difference)), difference < 0 ? COLOR_HIGHLIGHT_RED : COLOR_LIGHT_GREEN);
            labelMoney.Content = $"({change}) {Sum(currentPlayerMoney)}";
        }
    }

    private static string Sum(int money) =>
        GetMoneyString(money, KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: false).TrimEnd();
}
