/*
 * Turns taps into requests to the managers and screens, and moves the card according to their
 * answers. OnCardTap sorts a tap into info, a reason for being dark, or Act, which chooses by
 * goonScreenMode; the remove button is routed by the same mode. Steps that cost the player
 * something go through a question first, with the rest of the work passed on as a callback. The
 * mode and monster must therefore have been set by Init or InitClanDonated before a tap can do
 * anything useful.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// What a tap on the card and on its buttons does. Those who own the lists and queues decide; the card then moves.
public sealed partial class TQGoonCard
{
    /// <summary>1 once the player has agreed to lose the speed-ups of a heal that is cancelled.</summary>
    const string ITEM_REMOVE_KEY = "ItemRemoved";

    void IClick.OnClick() => OnCardTap();

    public void OnCardTap()
    {
        if (monster is not { } goon) return;
        // A lent Zindle is handled before the mode is looked at, because its mode is TEAM and Act
        // would otherwise treat it as one of the player's own.
        if (isClanDonatedGoon) ClickInfoButton();
        else if (_dark) TellWhyDark(goon);
        else Act(goon);
    }

    /// <summary>All about this Zindle.</summary>
    public void ClickInfoButton()
    {
        if (monster is { } goon && !TQTutorialManager.IsOn) TQGoonInfoPopup.Open(goon);
    }

    public void ClickRemoveButton()
    {
        switch (goonScreenMode)
        {
            case GoonScreenMode.TEAM: RemoveFromTeam(); break;
            case GoonScreenMode.SELL: RemoveFromSellQueue(); break;
            case GoonScreenMode.HEAL: RemoveFromHealQueue(); break;
            case GoonScreenMode.DO_ENHANCE: RemoveFromEnhanceQueue(); break;
            case GoonScreenMode.MINIJOB: RemoveFromCurrentMiniJob(); break;
        }
    }

    void Act(PZMonster goon)
    {
        // Guarded cases stand before the plain case of their mode, since the first match wins.
        // IsChamberTooLow has already shown its refusal when it returns true, so that case only
        // stops. A running evolution is checked next, and only then is a new one picked.
        switch (goonScreenMode)
        {
            case GoonScreenMode.TEAM when goon.teamSlot > 0: TQTeamScreen.instance?.TeamGoonCardOntap(goon); break;
            case GoonScreenMode.TEAM: AddToTeam(); break;
            case GoonScreenMode.SELL: AddToSellQueue(); break;
            case GoonScreenMode.HEAL: AddToHealQueue(); break;
            case GoonScreenMode.MINIJOB: TQMiniJobPopup.instance?.Pick(this); break;
            case GoonScreenMode.PICK_ENHANCE: PickEnhanceMonster(); break;
            case GoonScreenMode.DO_ENHANCE: TryAddToEnhanceQueue(); break;
            case GoonScreenMode.PICK_EVOLVE when IsChamberTooLow(goon): break;
            case GoonScreenMode.PICK_EVOLVE when TQEvolutionManager.instance is { isEvolving: true }: gotoAlreadyEvolveScreen(); break;
            case GoonScreenMode.PICK_EVOLVE: PickForEvolve(); break;
        }
    }

    void TellWhyDark(PZMonster goon)
    {
        if (goonScreenMode == GoonScreenMode.PICK_ENHANCE && goon.level >= goon.monster.MaxLevel)
            Refuse($"{goon.monster.DisplayName} is at max level. Use the evolution lab to create the next form.");
        else if (goonScreenMode == GoonScreenMode.PICK_EVOLVE) IsChamberTooLow(goon);
        else if (goonScreenMode == GoonScreenMode.TEAM && goon.teamSlot > 0) TQTeamScreen.instance?.TeamGoonCardOntap(goon);
        else ClickInfoButton();
    }

    static void Refuse(string why) => TQActionManager.Popup.DisplayRedError?.Invoke(why);

    // The team

    public void AddToTeam()
    {
        // Needs at least 1 HP and an empty teamSlot. The card moves only when the manager answers
        // true, so a missing manager, which gives null, also ends here.
        if (monster is not { currHP: >= 1, teamSlot: 0 } goon || TQMonsterManager.instance?.AddToTeam(goon) != true) return;
        TQTeamScreen.instance?.MoveIntoSlot(this);
    }

    public void RemoveFromTeam()
    {
        if (monster is not { } goon) return;
        // A lent Zindle is not in the team's slots, so it leaves by ending the donation after a
        // question, without a call to the team's manager.
        if (isClanDonatedGoon)
        {
            TQPopupManager.Ask("Remove Hero?", "Would you like to remove your clan donated Hero?", "Remove", RemoveDonatedMonster);
            return;
        }
        TQMonsterManager.instance?.RemoveFromTeam(goon);
        TQTeamScreen.instance?.MoveIntoList(this);
    }

    public void RemoveDonatedMonster()
    {
        TQClanManager.instance?.InvalidateSolicitation(TQClanManager.instance.MyTeamDonation);
        Pool();
    }

    // Selling

    public void AddToSellQueue()
    {
        // Without a sell screen the status is null and neither branch runs, which is why the later
        // use of instance can do without a check. A tap on a card already in the queue takes it
        // out again.
        var status = TQSellScreen.instance?.CheckInQueueStatus(this);
        if (status == QueueAddStatus.ALREADY_IN_QUEUE) RemoveFromSellQueue();
        else if (status == QueueAddStatus.SUCCESS) TQSellScreen.instance!.Add(this);
    }

    public void RemoveFromSellQueue() => TQSellScreen.instance?.Remove(this);

    // Healing

    public void AddToHealQueue()
    {
        if (monster is not { } goon) return;
        if (!goon.isAvailable) Refuse("This Hero is not available!");
        else if (goon.currHP >= TQWhiteboard.calculateMaxHealthForMonster(goon)) Refuse("This Hero is already healthy!");
        else if (TQTutorialManager.IsFirstRun) TQHealScreen.instance?.AddForStory(this);
        else TQHealScreen.instance?.AddZindleToCurrentQueue(goon, AddToHealQueueDelegate);
    }

    public void AddToHealQueueDelegate(QueueAddStatus status)
    {
        // A full queue leaves the card where it is, and a card already queued is taken out, so a
        // second tap undoes the first.
        if (status == QueueAddStatus.QUEUE_FULL) return;
        if (status == QueueAddStatus.ALREADY_IN_QUEUE) RemoveFromHealQueue();
        else TQHealScreen.instance?.Add(this);
    }

    public void RemoveFromHealQueue()
    {
        if (monster is not { } goon) return;
        // A missing manager gives null, and null > 0 is false, so that counts as having no
        // speed-ups.
        var hasItems = TQItemManager.instance?.GetSpeedupTimeForUserDataUUID(GameActionType.Heal, goon.monsterUUID, 0) > 0;
        // The warning appears only if speed-up time would be lost and no consent is stored. After
        // one consent the saved 1 skips it for later heals too.
        if (!hasItems || Preferences.GetInt(ITEM_REMOVE_KEY) == 1)
        {
            AskAboutPrice();
            return;
        }
        TQPopupManager.Ask("Cancel Heal?", "Are you sure you want to cancel healing this Hero? Any speed up items used will be lost.", "YES", AgreeAndRemove, "NO", yesFirst: true);

        void AgreeAndRemove()
        {
            Preferences.Set(ITEM_REMOVE_KEY, 1);
            AskAboutPrice();
        }

        // Remove is passed along as a callback, so the heal is not taken out of the queue here but
        // when Receive calls it.
        void AskAboutPrice() => TQResourceManager.instance!.Receive(ResourceType.Cash, goon.healCost, "cancel", Remove);

        void Remove()
        {
            // The hospital's queue comes first; the card leaves the screen only if that removal
            // returned true.
            if (TQNewHospitalManager.instance?.removeMonsterFromQueue(goon) == true) TQHealScreen.instance?.Remove(this, pool: false);
        }
    }

    // Enhancing

    public void PickEnhanceMonster() => TQPickEnhanceScreen.instance?.PickMonster(monster!);

    public void TryAddToEnhanceQueue()
    {
        // A team member needs a confirmation first; both ways end in AddToEnhanceQueue, which does
        // the remaining checks.
        if (monster is { teamSlot: > 0 }) PopupTeamMemberToEnhanceQueue(monster);
        else AddToEnhanceQueue();
    }

    public void PopupTeamMemberToEnhanceQueue(PZMonster goon) => TQPopupManager.Ask("Continue?", "This Hero is currently on your team. Continue?", "Continue", AddToEnhanceQueue);

    public void AddToEnhanceQueue()
    {
        if (monster is not { } goon || TQEnhancementManager.instance is not { } manager) return;
        switch (manager.CheckInQueueStatus(goon))
        {
            case QueueAddStatus.QUEUE_FULL: Refuse("The laboratory queue is already full!"); break;
            case QueueAddStatus.ALREADY_IN_QUEUE: RemoveFromEnhanceQueue(); break;
            // Has to stand before the plain SUCCESS case, which would otherwise take these too.
            // The tutorial skips the question.
            case QueueAddStatus.SUCCESS when !manager.FirstEnhanceComplete && !TQTutorialManager.IsOn:
                TQPopupManager.Ask("Sacrifice Hero?", "You will lose this Hero by sacrificing it for enhancement. Continue?", "Sacrifice", AgreeAndAdd);
                break;
            case QueueAddStatus.SUCCESS: Add(); break;
        }

        void AgreeAndAdd()
        {
            // Set only on consent, so a player who declines is asked again next time.
            manager.FirstEnhanceComplete = true;
            Add();
        }

        void Add()
        {
            // On false nothing has moved yet: the card stays in the list and only the message is
            // shown.
            if (!manager.AddMonster(goon))
            {
                Refuse($"{manager.enhancementMonster?.monster.DisplayName} reaches its top level without this Hero.");
                return;
            }
            // It has no time for a walk any more.
            if (goon.teamSlot > 0 && TQBuildingManager.instance is { } town) town.RemoveMonsterFromScene(goon, town.playerUnits);
            MoveToEnhanceQueue();
        }
    }

    /// <summary>The newest feeder stands first.</summary>
    public void MoveToEnhanceQueue()
    {
        // The later the time, the smaller the number: a card added one second later gets a name
        // lower by 1000. The numbers all have 19 digits at present-day times, so they sort the
        // same as text and as numbers.
        Name = $"{long.MaxValue - TQUtil.timeNowMillis}";
        TQDoEnhanceScreen.instance?.AddMonster(this);
    }

    public void RemoveFromEnhanceQueue()
    {
        TQEnhancementManager.instance?.RemoveMonster(monster!);
        TQDoEnhanceScreen.instance?.RemoveMonster(this);
    }

    // Evolving

    public void PickForEvolve()
    {
        // The second monster is null when no partner is shown on the card.
        TQEvolutionManager.instance?.TryEvolveMonster(monster!, buddyCard.BuddyEvoItem?.GetSecondMonster);
        GoOnToEvolution();
    }

    public void gotoAlreadyEvolveScreen()
    {
        // The running evolution is put into tempEvolution before the screen moves on. Act calls
        // this only after it has seen a manager that is evolving, so instance is set.
        TQEvolutionManager.instance!.tempEvolution = TQEvolutionManager.instance.currEvolution;
        GoOnToEvolution();
    }

    static void GoOnToEvolution()
    {
        TQGoonScreen.instance?.TopFadeOut();
        TQGoonScreen.instance?.DoShiftRight(doIcon: false);
    }

    static bool IsChamberTooLow(PZMonster goon)
    {
        // Both a pair for this Zindle and a manager are needed to judge; without either the answer
        // is false and no message appears.
        if (TQPickEvolveScreen.instance?.GetEvoItem(goon.monsterUUID) is not { } pair || TQEvolutionManager.instance is not { } manager) return false;
        var needed = manager.EvoChamberLevelToEvolveMonster(pair.GetMainMonster.monster.MonsterId);
        // With level 5 needed, a chamber of level 4 is refused and one of level 5 passes. No
        // chamber at all also counts as not too low here.
        if (TQBuildingManager.currEvoChamber?.StructInfo is not { } chamber || chamber.Level >= needed) return false;
        Refuse($"{goon.monster.Quality} Heroes require a Level {needed} {chamber.Name}");
        return true;
    }

    // Mini jobs

    public void RemoveFromCurrentMiniJob() => TQMiniJobPopup.instance?.RemoveFromTeam(this);

    // Pieces

    public void SpeedupCombiningClicked()
    {
        // A free timer finishes at once. Otherwise the item manager gets the timer and
        // SpeedUpCombine as its callback.
        if (monster is not { Timer: { } timer }) return;
        if (timer.isFree) SpeedUpCombine();
        else TQItemManager.instance?.Init(timer, SpeedUpCombine);
    }

    public void SpeedUpCombine()
    {
        if (monster is not { } goon) return;
        TQMonsterManager.instance?.SpeedUpCombine(goon);
        // Filling the card anew in the same mode replaces the texts and buttons of the combining
        // state.
        Init(goon, goonCardMode);
    }
}
