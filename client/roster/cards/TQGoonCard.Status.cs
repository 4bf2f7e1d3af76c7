/*
 * Keeps health, timers and progress bars current while the card is seen. Update moves a flying
 * card in each frame, then does a full look once nextLook has passed; between looks only a small
 * card that is healing or being sacrificed is refreshed. UpdateMonsterStatus stores the status and
 * the next time to look, and Setup calls it too, so a newly filled card starts with fresh values.
 * The shown fields remember what is on screen, so that unchanged texts are not built again.
 */
using Engine;

namespace Brindlecove;

// What lives on the card: health, pieces and timers are looked at once a second, a running bar in every frame.
public sealed partial class TQGoonCard
{
    double nextLook;
    MonsterStatus status;
    /// <summary>
    /// No real count of seconds is -1, so this forces the next ShowTime to write its text.
    /// </summary>
    long shownSeconds = -1;
    int shownHealth, shownMaxHealth;

    /// <summary>Shows how far whatever it is busy with has come.</summary>
    public void UpdateMonsterStatus()
    {
        if (monster is not { } goon) return;
        status = goon.monsterStatus;
        nextLook = Time.RealNow + 1;
        switch (status)
        {
            case MonsterStatus.HEALING:
                small.Bar.Active = TQUtil.timeNowMillis >= goon.healStartTime;
                small.Bar.Value = goon.healProgressPercentage;
                ShowTime(goon.healTimeLeftMillis);
                break;
            case MonsterStatus.ON_MINI_JOB:
                small.RemoveButton.Active = false;
                break;
            case MonsterStatus.SACRIFICING:
                ShowFeeding(goon);
                break;
        }
    }

    /// <summary>The time until its pieces are put together.</summary>
    public void UpdateTimer()
    {
        if (monster is not { isComplete: false } goon) return;
        // A time of exactly 0 still counts as running. When this is false the info button takes
        // the place of the speed-up.
        var isRunning = goon is { isCombining: true, combineTimeLeft: >= 0, Timer: not null };
        speedUpButton.Active = isRunning && Face == big;
        big.Info.Active = !isRunning;
        if (!isRunning) return;
        big.BottomText.Text = $"Completes in: {TQUtil.TimeStringShort(goon.combineTimeLeft)}";
        speedUpButton.Init(goon.Timer!, SpeedupCombiningClicked);
    }

    void IUpdate.Update()
    {
        Glide();
        if (monster is not { } goon) return;
        if (Time.RealNow >= nextLook)
        {
            ShowHealthIfChanged(goon);
            if (goonCardMode == GoonCardMode.TEAM && !goon.isComplete) UpdateTimer();
            // The or belongs to the pattern, so the small face is required for both statuses.
            UpdateMonsterStatus();
        }
        else if (status is MonsterStatus.HEALING or MonsterStatus.SACRIFICING && Face == small) UpdateMonsterStatus();
    }

    void ShowFeeding(PZMonster goon)
    {
        small.RemoveButton.Active = small.BottomText.Active = false;
        // The length is at least 1 because it is divided by below.
        var (left, length) = (goon.enhanceTimeLeft, Math.Max(1, goon.enhanceTime));
        var isFed = left <= 0 || TQEnhancementManager.instance is { finished: true };
        small.Done.Active = isFed;
        small.Bar.Active = !isFed && TQUtil.timeNowMillis >= goon.startEnhanceTime;
        if (!small.Bar.Active) return;
        // With 30 left of 120 the bar stands at 0.75.
        small.Bar.Value = 1 - (float)left / length;
        ShowTime(left);
    }

    // A text is only made when it says something new.
    void ShowTime(long milliseconds)
    {
        // Time below zero counts as 0, and fractions are dropped: 61,500 gives 61 seconds.
        var seconds = Math.Max(0, milliseconds) / 1000;
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        small.Bar.Text = TQUtil.TimeStringShort(seconds * 1000);
    }

    void ShowHealthIfChanged(PZMonster goon)
    {
        if (goon.currHP != shownHealth || goon.maxHP != shownMaxHealth) ShowHealth();
    }

    /// <summary>
    /// Also resets shownSeconds, so that a card filled with another Zindle writes its time even if
    /// the seconds happen to match.
    /// </summary>
    void ShowHealth()
    {
        (shownHealth, shownMaxHealth, shownSeconds) = (monster!.currHP, monster.maxHP, -1);
        var text = $"{shownHealth}/{shownMaxHealth}";
        foreach (var bar in (ReadOnlySpan<Bar>)[big.Health, medium.Health])
        {
            // 45 of 60 gives 0.75; the cast keeps the fraction, and Math.Max avoids dividing by a
            // maximum of 0.
            bar.Value = (float)shownHealth / Math.Max(1, shownMaxHealth);
            bar.Text = text;
        }
    }
}
