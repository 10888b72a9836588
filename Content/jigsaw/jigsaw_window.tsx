<?xml version="1.0" encoding="UTF-8"?>
<tileset name="grass" tilewidth="128" tileheight="128" tilecount="26" columns="5">
  <image source="jigsaw_window.png" width="640" height="768"/>
</tileset>
