/*
 * Shows a person's picture, cut round, inside a frame. Show or the constructor sets the id, and
 * Load asks TQFacebookManager to fill the photo, at once if the widget runs, otherwise when it is
 * enabled.
 */
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>How somebody looks in the social network; until that is known, an empty frame.</summary>
public sealed class FriendPicture : Sprite
{
    readonly Photo photo = new() { Inset = 4 };
    string id;

    public FriendPicture(string id = "", float size = 56) : base("teamempty")
    {
        (this.id, Size) = (id, new(size, size));
        Children.Add(photo);
    }

    public void Show(string person)
    {
        (id, photo.Image) = (person, null);
        if (IsRunning) Load();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Load();
    }

    void Load()
    {
        // An image already there is kept when the widget is enabled again; Show clears it first,
        // so that a new person is loaded.
        if (id.Length > 0 && photo.Image is null) TQFacebookManager.instance?.RunLoadPhotoForUser(id, photo);
    }

    sealed class Photo : Texture
    {
        protected override void Paint(Painter painter, in Box box, Color tint)
        {
            var canvas = painter.Canvas;
            canvas.Save();
            canvas.ClipRoundRect(new SKRoundRect(new SKRect(box.X, box.Y, box.Right, box.Top), box.Width / 2), antialias: true);
            base.Paint(painter, box, tint);
            canvas.Restore();
        }
    }
}
