/*
 * Searches for squads and shows one row for each, handing a tapped squad to OnPick. Init searches
 * only if no earlier result can be kept, while the button and the search field always start a new
 * search. SearchClans empties the list, shows the spinner and fills the rows when the answer
 * comes.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Squads to choose from: some that would fit, or those with a name.</summary>
public sealed class TQClanListScreen : Widget
{
    readonly SearchField searchBox = new("Squad Name") { Left = 14, Right = 206, Top = 14, Height = 60 };
    readonly MenuButton searchButton = new("green", "Search") { Right = 14, Top = 12, Width = 176 };
    readonly RowGrid entries = new(430, TQClanListEntry.High) { Left = 14, Right = 14, Top = 90, Bottom = 14 };
    readonly Label note = new("", Styles.Heading.In(Styles.Plum)) { Width = 640, Wraps = true, Place = new(0, -30), Active = false };
    readonly Label houseNote = new("Build a Squad H.Q. to join a Squad!", Styles.Dark(22).In(Styles.Red)) { Top = 84 };
    readonly Spinner loading = new() { Place = new(0, -30), Active = false };

    /// <summary>The search whose answer counts; none once there is a list.</summary>
    object? search;
    /// <summary>
    /// Already true while a search runs, so Init does not start a second one. A failed search sets
    /// it back, and the next Init tries again.
    /// </summary>
    bool clansSearched;

    public TQClanListScreen()
    {
        searchButton.OnClick = SearchClans;
        searchBox.OnSubmit = _ => SearchClans();
        foreach (var part in (Widget[])[searchBox, searchButton, entries, houseNote, note, loading]) Children.Add(part);
    }

    public Action<FullClanProtoWithClanSize>? OnPick { get; set; }

    public void SearchClans()
    {
        // A new object for each search serves as its mark. If two overlap, the answer to the first
        // finds another object in the field and is dropped.
        var asked = search = new();
        Show([]);
        (loading.Active, clansSearched) = (true, true);
        TQClanManager.instance!.SearchClanListing(searchBox.Value.Trim(), found =>
        {
            if (search != asked) return;
            (loading.Active, clansSearched) = (false, found is not null);
            Show(found ?? []);
            note.Text = found is null ? "The squads cannot be found right now. Please try again." : "No squad goes by that name.";
            // Comes after Show, which hides the note. Both a failure and an empty result show it,
            // with different texts.
            note.Active = found is not { Count: > 0 };
        });
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Looked up only on enabling; the list moves down to make room for the note.
        houseNote.Active = !TQClanJoinButton.HasHouse;
        entries.Top = houseNote.Active ? 120 : 90;
    }

    /// <summary>Shows what was found before, if there is anything.</summary>
    public void Init()
    {
        if (!clansSearched) SearchClans();
    }

    /// <summary>The next time it looks anew.</summary>
    public void Forget() => clansSearched = false;

    void Show(IReadOnlyList<FullClanProtoWithClanSize> squads)
    {
        note.Active = false;
        // Goes over a copy, since destroying rows can change the collection.
        foreach (var row in entries.Children.ToArray()) row.Destroy();
        foreach (var squad in squads) entries.Children.Add(new TQClanListEntry(squad) { OnClick = () => OnPick?.Invoke(squad) });
        entries.Reposition();
        entries.View.ResetPosition();
    }
}
