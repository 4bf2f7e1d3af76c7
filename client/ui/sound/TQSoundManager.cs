/*
 * Passes clip names on to the engine's sound channels only while the matching setting is on.
 * OnCreate loads both settings from Preferences and then publishes the component as instance,
 * which is null until then. Listen ties the town and puzzle scenes to their tunes through
 * LoopMusic. Each toggle flips its flag, saves it and starts or stops sound at once, so that the
 * flag, the stored value and what is heard agree.
 */
using Engine;

namespace Brindlecove;

/// <summary>
/// All that the game lets be heard: <c>TQSoundManager.instance?.PlayOneShot(TQSoundManager.gemPop)</c>. It keeps to the player's
/// settings, and the music follows the view.
/// </summary>
public sealed class TQSoundManager : Component
{
    /// <summary>
    /// Keys in Preferences. With another key, a choice saved earlier would no longer be found and
    /// the default, on, would return.
    /// </summary>
    public const string SOUND_EFFECTS = "soundEffects", MUSIC = "music";

    /// <summary>
    /// Each value is the constant's own name, so renaming a constant also changes the clip that is
    /// asked for.
    /// </summary>
    public const string
        gameplayMusic = nameof(gameplayMusic), battleMusic = nameof(battleMusic), bossMusic = nameof(bossMusic),
        genericPopup = nameof(genericPopup), generalClick = nameof(generalClick),
        gemSwap = nameof(gemSwap), wrongMove = nameof(wrongMove), gemPop = nameof(gemPop), rocket = nameof(rocket), gemExplode = nameof(gemExplode),
        comboFire = nameof(comboFire), pistol = nameof(pistol), machineGun = nameof(machineGun), meleeHit = nameof(meleeHit),
        damageClick = nameof(damageClick), characterDie = nameof(characterDie), makeItRain = nameof(makeItRain), plane = nameof(plane),
        boardSlideIn = nameof(boardSlideIn), swapCharacterSlideIn = nameof(swapCharacterSlideIn), clickSwap = nameof(clickSwap),
        task_win = nameof(task_win), task_lose = nameof(task_lose), skill_activated = nameof(skill_activated), puzzleWinLoseUI = nameof(puzzleWinLoseUI),
        PvpUISlideIn = nameof(PvpUISlideIn), PvpUISlideOut = nameof(PvpUISlideOut),
        GrenadeCreate = nameof(GrenadeCreate), RocketCreate = nameof(RocketCreate), CocktailCreate = nameof(CocktailCreate), stripeBombMatch = nameof(stripeBombMatch),
        buildingSelect = nameof(buildingSelect), buildingMove = nameof(buildingMove), buildingDrop = nameof(buildingDrop),
        buildingComplete = nameof(buildingComplete), buildingFinishNow = nameof(buildingFinishNow), buildingCantPlace = nameof(buildingCantPlace),
        buildingCancel = nameof(buildingCancel), clickDeselect = nameof(clickDeselect), quack = nameof(quack), rustle = nameof(rustle),
        collectCash = nameof(collectCash), collectOil = nameof(collectOil), collectGems = nameof(collectGems),
        SecretGiftOpened = nameof(SecretGiftOpened), SecretGiftCollected = nameof(SecretGiftCollected),
        enhanceFeed = nameof(enhanceFeed), enhanceLevelUp = nameof(enhanceLevelUp), taskButtonClick = nameof(taskButtonClick),
        defaultPopupIn = nameof(defaultPopupIn), defaultPopupOut = nameof(defaultPopupOut), defaultButtonClick = nameof(defaultButtonClick),
        useGems = nameof(useGems), useOil = nameof(useOil), useCash = nameof(useCash), useItems = nameof(useItems),
        helpRequested = nameof(helpRequested), freeSpeedupAvailable = nameof(freeSpeedupAvailable), jump = nameof(jump), dialogueBox = nameof(dialogueBox),
        boatScene = nameof(boatScene), gachaSpinner = nameof(gachaSpinner), gachaReveal = nameof(gachaReveal), MoveToNextTask = nameof(MoveToNextTask);

    /// <summary>Of these, one is drawn each time.</summary>
    public static readonly IReadOnlyList<string>
        combos = Numbered("combos", 8), rainbowParticleFire = Numbered("rainbowParticleFire", 3), ComboFireWorks = Numbered("ComboFireWorks", 3);

    /// <summary>It lies under the effects, and one tune passes into the next.</summary>
    const float MusicVolume = 0.75f, MusicFade = 0.6f;

    public static TQSoundManager? instance;

    /// <summary>
    /// Loaded in OnCreate and changed only by the toggles, which save the new value as well.
    /// </summary>
    public bool playSounds { get; private set; }
    public bool playMusic { get; private set; }

    /// <summary>Plays an effect once; several may sound together.</summary>
    public void PlayOneShot(string clip, float volume = 1)
    {
        if (playSounds) Sound.Play(clip, volume);
    }

    /// <summary>Plays one of these, drawn at random.</summary>
    public void PlayOneShot(IReadOnlyList<string> clips, float volume = 1) => PlayOneShot(clips[Chance.Range(0, clips.Count)], volume);

    /// <summary>Repeats an effect, in place of the one that was repeated before. The flag tells which of the settings counts.</summary>
    public void Loop(string clip, bool music = false)
    {
        // A call made while its setting is off is dropped, not kept until the setting is on again.
        if (music ? playMusic : playSounds) Sound.Loop.Play(clip);
    }

    public void StopLoop() => Sound.Loop.Stop();

    public void LoopMusic(string clip)
    {
        // A running tune fades into the new one over 0.6; out of silence the new one starts
        // without a fade.
        if (playMusic) Sound.Music.Play(clip, Sound.Music.IsPlaying ? MusicFade : 0);
    }

    public void StopMusic() => Sound.Music.Stop(MusicFade);

    /// <summary>Plays the last music again.</summary>
    public void StartMusic()
    {
        if (playMusic) Sound.Music.Play();
    }

    /// <summary>
    /// Returns the new state, which the switch in the settings then shows.
    /// </summary>
    public bool ToggleSoundEffects()
    {
        // The flag must change before the click below, since PlayOneShot reads it and would stay
        // silent on the old value.
        playSounds = !playSounds;
        Preferences.Set(SOUND_EFFECTS, playSounds ? 1 : 0);
        // The switch was silent when it was tapped.
        if (playSounds) PlayOneShot(defaultButtonClick);
        else StopLoop();
        return playSounds;
    }

    public bool ToggleMusic()
    {
        // LoopMusic reads this flag, so it has to be on before the tune is asked for.
        playMusic = !playMusic;
        Preferences.Set(MUSIC, playMusic ? 1 : 0);
        // Turning music on begins with the town's tune; turning it off lets the present one fade
        // out.
        if (playMusic) LoopMusic(gameplayMusic);
        else StopMusic();
        return playMusic;
    }

    protected override void OnCreate()
    {
        // A player who has saved nothing gets 1, so sound is on at first. Any stored number other
        // than 1 counts as off.
        playSounds = Preferences.GetInt(SOUND_EFFECTS, 1) == 1;
        playMusic = Preferences.GetInt(MUSIC, 1) == 1;
        Sound.Music.Volume = MusicVolume;
        // Comes last, so that whoever finds the instance finds its settings loaded.
        instance = this;
    }

    protected override void Listen()
    {
        // The scene events choose the tune. With music off, LoopMusic ignores them.
        Hear(ref TQActionManager.Scene.OnCity, PlayTownMusic);
        Hear(ref TQActionManager.Scene.OnPuzzle, PlayBattleMusic);
    }

    void PlayTownMusic() => LoopMusic(gameplayMusic);

    void PlayBattleMusic() => LoopMusic(battleMusic);

    /// <summary>
    /// Counts from 1: ("combos", 8) gives combos1 to combos8, so the count must match the clips
    /// there are.
    /// </summary>
    static string[] Numbered(string name, int count) => [.. Enumerable.Range(1, count).Select(number => $"{name}{number}")];
}
